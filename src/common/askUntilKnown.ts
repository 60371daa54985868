const wait = (ms: number) => new Promise<undefined>((resolve) => setTimeout(resolve, ms))

/** The user is waiting, so a try ends sooner than the call itself would time out. */
const TRY_MS = 5000

/** By default it is asked twice: at once, and when a slow server has probably finished. */
const PAUSES_MS = [0, 3000]

/**
 * For a call that got no reply: the server may still be at work on it. Calls `ask` until it returns something, after a
 * pause of `pauses` ms before each try. Returns undefined if it stays unknown.
 */
export async function askUntilKnown<Answer>(
  ask: () => Promise<Answer | undefined>,
  pauses = PAUSES_MS,
): Promise<Answer | undefined> {
  for (const pause of pauses) {
    if (pause) await wait(pause)
    const answer = await Promise.race([ask().catch(() => undefined), wait(TRY_MS)])
    if (answer !== undefined) return answer
  }
}
