/**
 * `str` and `sign` exactly as they stand in the address, for the server checks the one against the other: nothing is
 * unescaped. An address without a query is no invitation.
 */
export function readInvitation(address: string): { str?: string; sign?: string } | undefined {
  const start = address.indexOf('?')
  if (start < 0) return undefined
  const pairs = address.slice(start + 1).split('&')
  const valueOf = (key: string) => pairs.findLast((pair) => pair.startsWith(`${key}=`))?.slice(key.length + 1)
  return { str: valueOf('str'), sign: valueOf('sign') }
}
