/**
 * For the calls that load and change a record with an editor: loading waits for the changes under way. Users can leave the
 * editor before the server has replied and open it again, and the next change would bring back the former values.
 */
export function changesFirst() {
  let underWay: Promise<unknown> = Promise.resolve()

  return {
    change<Reply>(call: Promise<Reply>): Promise<Reply> {
      underWay = Promise.allSettled([underWay, call])
      return call
    },
    load: <Reply>(call: () => Promise<Reply>): Promise<Reply> => underWay.then(call),
  }
}
