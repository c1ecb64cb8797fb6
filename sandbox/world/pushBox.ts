export type PushMessage = {
  data: Record<string, string>;
  notification?: { title: string; body: string };
  /** The person has tapped the notification, rather than just got it. */
  tapped?: boolean;
};

type Delivery = PushMessage & { n: number; fcmToken: string };

// Pages remember the last number they saw, so numbers grow across resets and restarts as well.
let lastNumber = 0;
const nextNumber = () => (lastNumber = Math.max(lastNumber + 1, Date.now()));

export type PushBox = ReturnType<typeof createPushBox>;

/** Stands in for the push service: keeps what was sent until the browser's driver fetches it. */
export function createPushBox() {
  const deliveries: Delivery[] = [];
  const listeners = new Set<() => void>();
  const waiting = new Set<string>();

  const deliveredTo = (fcmToken: string | undefined, since: number) =>
    deliveries.filter((one) => one.n > since && (!fcmToken || one.fcmToken === fcmToken));

  return {
    deliver(fcmToken: string, message: PushMessage) {
      deliveries.push({ n: nextNumber(), fcmToken, ...message });
      for (const wake of [...listeners]) wake();
    },
    deliveredTo,
    /** Whether the page with this token is there to hear of news. */
    isWaiting: (fcmToken: string) => waiting.has(fcmToken),
    /** Answers at once when there is news, else with the first of it or with nothing in the end. */
    async waitFor(
      fcmToken: string | undefined,
      since: number,
      waitMs: number,
      signal: AbortSignal,
    ) {
      if (deliveredTo(fcmToken, since).length > 0) return deliveredTo(fcmToken, since);
      await new Promise<void>((resolve) => {
        const timer = setTimeout(() => end(), waitMs);
        const wake = () => deliveredTo(fcmToken, since).length > 0 && end();
        const end = () => {
          clearTimeout(timer);
          listeners.delete(wake);
          if (fcmToken) waiting.delete(fcmToken);
          signal.removeEventListener('abort', end);
          resolve();
        };
        listeners.add(wake);
        if (fcmToken) waiting.add(fcmToken);
        signal.addEventListener('abort', end);
      });
      return deliveredTo(fcmToken, since);
    },
  };
}
