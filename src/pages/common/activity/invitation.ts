/**
 * Returns `str` and `sign` exactly as they are in the address, still escaped, because the server checks the signature.
 * Undefined for an address without a query.
 */
export function readInvitation(address: string): { str?: string; sign?: string } | undefined {
  const start = address.indexOf('?')
  if (start < 0) return undefined
  const pairs = address.slice(start + 1).split('&')
  const valueOf = (key: string) => pairs.findLast((pair) => pair.startsWith(`${key}=`))?.slice(key.length + 1)
  return { str: valueOf('str'), sign: valueOf('sign') }
}
