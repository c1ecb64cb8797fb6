const CLAIM_MS = 10_000;

type DropboxFocus = { focusItemId: string };

function createSlot<T>() {
  let held: T | undefined;
  return {
    put(value: T) {
      held = value;
    },
    take() {
      const value = held;
      held = undefined;
      return value;
    },
  };
}

/** Hands what a notification names over to the screen that it opens; each value is taken once. */
export function createPushIntent(now: () => number = Date.now) {
  const dropboxFocus = createSlot<DropboxFocus>();
  const claimedAt = new Map<string, number>();

  return {
    setDropboxFocus: dropboxFocus.put,
    consumeDropboxFocus: dropboxFocus.take,

    /**
     * True for the one who may open a payment request now. A push and the payment code's own polling
     * learn of the same request within moments.
     */
    claimPaymentRequestNavigation(sessionId: string): boolean {
      const time = now();
      for (const [id, at] of claimedAt) if (time - at >= CLAIM_MS) claimedAt.delete(id);
      if (claimedAt.has(sessionId)) return false;
      claimedAt.set(sessionId, time);
      return true;
    },
  };
}

export type PushIntent = ReturnType<typeof createPushIntent>;
