/** Nothing is written for so long, unless the phone sleeps. */
const SLEEP_MS = 10_000;

type Steps<Payer> = {
  save: (attempts: number) => Promise<unknown>;
  /** Stores that this request never left. */
  undo: () => Promise<unknown>;
  /** Gives the session as it is now. */
  assertCurrent: () => Promise<Payer>;
};

/**
 * Stores the time of a request before it leaves, which it has to do right afterwards: one that leaves long
 * after its time would count as lost while it is on its way.
 */
export async function markInDoubt<Payer>({
  save,
  undo,
  assertCurrent,
}: Steps<Payer>): Promise<Payer> {
  for (;;) {
    const attempts = Date.now();
    await save(attempts);
    const payer = await assertCurrent().catch(async (error) => {
      await undo().catch(() => {}); // then it stays in doubt
      throw error;
    });
    if (Date.now() - attempts < SLEEP_MS) return payer;
  }
}
