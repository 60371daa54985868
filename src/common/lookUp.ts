const after = (ms: number) => new Promise<undefined>((resolve) => setTimeout(resolve, ms))

/** The user is waiting: on a dead line each try would last as long as the call itself. */
const TRY_MS = 5000

/**
 * Finds out how a call without a reply has ended: the server may still be at work on it. Asks until something is known,
 * `pauses` ms before each try, and gives nothing when it stays unknown.
 */
export async function lookUp<Answer>(
  ask: () => Promise<Answer | undefined>,
  pauses: number[],
): Promise<Answer | undefined> {
  for (const pause of pauses) {
    if (pause) await after(pause)
    const answer = await Promise.race([ask().catch(() => undefined), after(TRY_MS)])
    if (answer !== undefined) return answer
  }
}
