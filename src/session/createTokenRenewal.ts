/** What became of a token that the server refused. */
export type Renewal =
  /** The same account goes on with this one. */
  | { kind: 'renewed'; token: string }
  /** The server wants a new sign-in. */
  | { kind: 'refused' }
  /** No answer, or something newer came between: nothing has changed, and nobody knows. */
  | { kind: 'undecided' };

const UNDECIDED: Renewal = { kind: 'undecided' };
const MEMORY_MS = 60_000;

/**
 * Lets an app that stays open outlive its token. Many refusals at once bring one renewal, and a server
 * that refuses what it has just issued isn't asked for ever.
 */
export function createTokenRenewal({
  getAccessToken,
  mayBegin,
  now,
}: {
  getAccessToken: () => Promise<string | null>;
  /** A renewal is a write: it would end a switch of accounts, and fail during another write. */
  mayBegin: () => boolean;
  now: () => number;
}) {
  const known = new Map<string, { since: number; renewal: Renewal }>();
  let running: Promise<Renewal> | undefined;
  let renew = async (_refused: string) => UNDECIDED;

  const remember = (token: string, renewal: Renewal) => known.set(token, { since: now(), renewal });

  function recall(token: string): Renewal | undefined {
    const { since, renewal } = known.get(token) ?? {};
    const isFresh = since !== undefined && Math.abs(now() - since) < MEMORY_MS;
    return isFresh || renewal?.kind === 'renewed' ? renewal : undefined;
  }

  return {
    mayBegin,

    /** The half of the session that knows the server hands over how to ask it. */
    setRenewer: (ask: typeof renew) => void (renew = ask),

    /** Has everybody who is refused meanwhile wait for this renewal, which never fails. */
    announce(work: Promise<Renewal>) {
      running = work;
      void work.then(() => {
        if (running === work) running = undefined;
      });
      return work;
    },

    /** Keeps what the server has decided about a token. */
    settle(replaced: string | null, renewal: Renewal) {
      if (renewal.kind === 'undecided') return;
      if (renewal.kind === 'renewed') {
        known.clear();
        remember(renewal.token, { kind: 'refused' }); // should it be refused as well
      }
      if (replaced) remember(replaced, renewal);
    },

    /**
     * Finds the successor of a refused token. The server is asked for one at most once a minute, and only
     * while the refused token is that of whoever is signed in.
     */
    async replaceToken(refused: string): Promise<Renewal> {
      while (running) await running;
      const renewal = recall(refused);
      if (!renewal) {
        if (!mayBegin()) return UNDECIDED;
        remember(refused, UNDECIDED);
        return renew(refused);
      }
      const isOver =
        renewal.kind === 'renewed' && (await getAccessToken().catch(() => null)) !== renewal.token;
      return isOver ? UNDECIDED : renewal;
    },
  };
}
