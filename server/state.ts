/**
 * What one server remembers. Each area keeps a part of its own, made when it is first asked for:
 * `state.part(noFavourites, user.id)` is that user's favourites, `state.part(makeSites)` the sites of the server.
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
