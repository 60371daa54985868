/**
 * Adds functions that the app uses and that are missing in web views before version 110 and before iOS 16. The build
 * translates new syntax for them, but adds no missing functions. index.html refuses versions before 75.
 */
function addMissing(target: object, members: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(members))
    if (!(name in target)) Object.defineProperty(target, name, { value, configurable: true, writable: true })
}

type Test = (value: unknown, index: number) => unknown

function at(this: ArrayLike<unknown>, index: number): unknown {
  // With three items, -1 becomes 3 - 1 = 2, the last one. An index beyond either end gives
  // undefined.
  return this[index < 0 ? this.length + index : index]
}

addMissing(String.prototype, { at })
addMissing(Array.prototype, {
  at,
  findLastIndex(this: unknown[], test: Test): number {
    let index = this.length - 1
    // Without a match the index runs down to -1, which is the result, also for an empty array.
    while (index >= 0 && !test(this[index], index)) index--
    return index
  },
  findLast(this: unknown[], test: Test): unknown {
    // Index -1 reads a property that doesn't exist, so no match gives undefined.
    return this[this.findLastIndex(test)]
  },
  toReversed(this: unknown[]): unknown[] {
    // Reversing changes an array in place, so it is done to a copy.
    return [...this].reverse()
  },
  toSorted(this: unknown[], compare?: (a: unknown, b: unknown) => number): unknown[] {
    return [...this].sort(compare)
  },
})
addMissing(Object, {
  fromEntries: (entries: Iterable<[PropertyKey, unknown]>) => {
    const record: Record<PropertyKey, unknown> = {}
    // If a key occurs twice, the later value wins.
    for (const [key, value] of entries) record[key] = value
    return record
  },
  hasOwn: (target: object, name: PropertyKey) => Object.prototype.hasOwnProperty.call(target, name),
})
addMissing(Promise, {
  // Both outcomes become ordinary values, so `Promise.all` can't fail early and keeps the order of
  // the input. `Promise.resolve` lets plain values through as well.
  allSettled: (promises: Promise<unknown>[]) =>
    Promise.all(
      promises.map((promise) =>
        Promise.resolve(promise).then(
          (value) => ({ status: 'fulfilled', value }),
          (reason: unknown) => ({ status: 'rejected', reason }),
        ),
      ),
    ),
})
addMissing(Blob.prototype, {
  arrayBuffer(this: Blob) {
    return new Response(this).arrayBuffer()
  },
})
