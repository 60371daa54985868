/**
 * All state of one server. `part(make, owner)` returns the same object each time, created by `make` at first use:
 * `state.part(noFavourites, user.id)` is that user's favourites, `state.part(makeSites)` the sites for all.
 */
export class State {
  private readonly parts = new Map<unknown, Map<string | number, unknown>>()

  part<T>(make: () => T, owner: string | number = ''): T {
    let owned = this.parts.get(make)
    if (!owned) this.parts.set(make, (owned = new Map()))
    if (!owned.has(owner)) owned.set(owner, make())
    return owned.get(owner) as T
  }
}
