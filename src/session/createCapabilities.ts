/*
 * Hands out proofs of who is signed in and checks later whether they still hold. The proofs rest
 * on one pattern: note the revision, read storage, then look at the revision again, because a
 * write may start while the reads run. An account owner needs a token alone, while a financial
 * session also needs a stored binding that agrees with user, token and wallet. Where there is no
 * binding, preparing one asks the server, stores it through the guarded writes and reads the whole
 * session back.
 */
import { accepted } from '@/services/api/accepted';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { whoami } from '@/services/api/signIn';

import { RENEWAL } from './createGuardedWrites';
import type { SessionCore } from './createSessionCore';
import type { AccountOwner, AuthStore, FinancialSession, SignOutEpochs } from './types';
import { personalContextOf } from './walletContexts';

export type Capabilities = ReturnType<typeof createCapabilities>;

const orNull = <T>(work: Promise<T>) => work.catch(() => null);
const orFalse = (work: Promise<boolean>) => work.catch(() => false);

/** Proofs of who is signed in. Whatever fails on the way to one means that there is none. */
export function createCapabilities(core: SessionCore, server: { whoami: typeof whoami }) {
  const { environment, records, writes } = core;
  const { getSessionSnapshot, isSettledAt } = writes;
  let preparation: { revision: number; session: Promise<FinancialSession | null> } | undefined;

  // The revision is checked on both sides of the reads, so the token belongs to the revision that
  // it is handed out with.
  async function takeOwner(): Promise<AccountOwner | null> {
    const { revision } = getSessionSnapshot();
    if (!isSettledAt(revision)) return null;
    const [isMarked, token] = await Promise.all([
      records.hasWriteMarker(),
      records.getAccessToken(),
    ]);
    return !isMarked && token && isSettledAt(revision) ? { token, revision } : null;
  }

  async function getAccountOwner({ settled = false } = {}) {
    if (!settled) return orNull(takeOwner());
    // Goes round again only when the session moved during the reads. At rest, null is a final
    // answer too, as for a signed-out or poisoned session, so the loop ends.
    while (true) {
      await writes.waitForSessionSettled();
      const { revision } = getSessionSnapshot();
      const owner = await orNull(takeOwner());
      const now = getSessionSnapshot();
      if (!now.pending && now.revision === revision) return owner;
    }
  }

  const isAccountOwnerCurrent = ({ revision }: AccountOwner) => isSettledAt(revision);

  // The revision check needs no read and goes first. The stored token is compared as well, since
  // an equal revision alone doesn't show what storage holds now.
  async function isCurrentAccountOwner(owner: AccountOwner) {
    if (!isAccountOwnerCurrent(owner)) return false;
    const fresh = await getAccountOwner();
    return fresh?.revision === owner.revision && fresh.token === owner.token;
  }

  async function isCurrentSignedOut({ identityEpoch, activationEpoch }: SignOutEpochs) {
    const { revision } = getSessionSnapshot();
    // The epochs come from the caller and the revision from the start of this call, so a sign-in
    // that begins during the reads fails the second check.
    const isUntouched = () => {
      const now = core.getEpochs();
      return (
        isSettledAt(revision) &&
        now.identityEpoch === identityEpoch &&
        now.activationEpoch === activationEpoch
      );
    };
    if (!isUntouched()) return false;
    const [isMarked, token] = await Promise.all([
      records.hasWriteMarker(),
      records.getAccessToken(),
    ]);
    return !isMarked && token === null && isUntouched();
  }

  /** Everything that a session for money must agree on, or null when it moved during the reads. */
  async function readWhole(revision: number) {
    if (!isSettledAt(revision)) return null;
    const [isMarked, binding, user, token, contexts] = await Promise.all([
      records.hasWriteMarker(),
      records.getBinding(),
      records.getAuthUser(),
      records.getAccessToken(),
      records.getAuthContexts(),
    ]);
    const walletAddress = personalContextOf(contexts)?.walletAddress;
    if (isMarked || !isSettledAt(revision)) return null;
    if (!user?.id || !token || !walletAddress) return null;
    if (!isSameAddress(user.walletAddress, walletAddress)) return null;
    return { binding, user, token, walletAddress };
  }

  async function readFinancialSession(): Promise<FinancialSession | null> {
    // Taken before the reads and compared after them, so that no session is labelled with an
    // environment that stopped being the current one meanwhile.
    const server = environment.getServerEnvironmentSnapshot();
    const { revision } = getSessionSnapshot();
    const whole = await readWhole(revision);
    if (!whole?.binding || !environment.isCurrentServerEnvironment(server)) return null;
    const { binding, user, token, walletAddress } = whole;
    const isBound =
      binding.userId === user.id &&
      binding.token === token &&
      isSameAddress(binding.walletAddress, walletAddress);
    if (!isBound || !user.publicId) return null;
    const { id: userId, publicId } = user;
    return { userId, publicId, token, walletAddress, revision, environment: server };
  }

  async function prepare() {
    const ready = await readFinancialSession();
    if (ready) return ready;
    const { revision } = getSessionSnapshot();
    // A write that is bound to fail would still move the session, and with it everybody's proofs; one
    // during a switch of accounts would end the switch.
    const mayWrite = () => isSettledAt(revision) && !core.accountScreens.getSnapshot().switching;
    const whole = await readWhole(revision);
    // A binding that doesn't match is a warning sign. Only a new sign-in may replace it.
    if (!whole || whole.binding || !mayWrite()) return null;
    const { user, token, walletAddress } = whole;

    const data = await accepted(server.whoami({ token }));
    const isConfirmed =
      data.role === 'user' &&
      data.userId === user.id &&
      isSameAddress(data.walletAddress, walletAddress) &&
      isSameAddress(personalContextOf(data.contexts)?.walletAddress, walletAddress);
    // The session may have moved while the server answered, so mayWrite is asked again. Nothing is
    // awaited between this and writeAuthSession, which therefore starts from exactly `revision`.
    if (!isConfirmed || !mayWrite()) return null;

    const isStored = await writes.writeAuthSession(async () => {
      // With revision 4 on entry, asking for the write makes it 5, which is expected here, and
      // ending it makes 6. Another write asked for meanwhile moves it past 5. Poisoned is checked
      // too, because a marker left by an earlier write is found only just before this body runs.
      const isUntouched = () => {
        const now = getSessionSnapshot();
        return !now.poisoned && now.revision === revision + 1;
      };
      const [storedToken, binding, storedUser, contexts] = await Promise.all([
        records.getAccessToken(),
        records.getBinding(),
        records.getAuthUser(),
        records.getAuthContexts(),
      ]);
      const isSame =
        storedToken === token &&
        !binding &&
        storedUser?.id === user.id &&
        isSameAddress(personalContextOf(contexts)?.walletAddress, walletAddress);
      if (!isSame || !isUntouched()) return false;
      await core.storage.secrets.setItem(
        'financialSessionBinding',
        JSON.stringify({ userId: user.id, token, walletAddress }),
      );
      return true;
    });
    // Read anew instead of built from the values above: the write has moved the revision, and a
    // session that carried the old one would count as outdated at once.
    return isStored ? readFinancialSession() : null;
  }

  /** Callers that find the session in the same state share one question to the server. */
  function prepareFinancialSession() {
    const { revision } = getSessionSnapshot();
    if (preparation?.revision === revision) return preparation.session;
    const mine = { revision, session: orNull(prepare()) };
    preparation = mine;
    void mine.session.then(() => {
      // Storing the binding moves the revision, so a caller that comes during that write starts a
      // preparation of its own. The older one must not clear it when it ends.
      if (preparation === mine) preparation = undefined;
    });
    return mine.session;
  }

  async function isCurrentFinancialSession(session: FinancialSession) {
    // A session that names no environment passes for any server. Otherwise the server is compared
    // before and after the reads, as it can change in between.
    const isSameServer = () =>
      !session.environment || environment.isCurrentServerEnvironment(session.environment);
    if (!isSameServer() || !isSettledAt(session.revision)) return false;
    const fresh = await readFinancialSession();
    return (
      isSameServer() &&
      fresh?.revision === session.revision &&
      fresh.userId === session.userId &&
      fresh.token === session.token &&
      fresh.walletAddress === session.walletAddress
    );
  }

  async function isSessionBroken() {
    const before = getSessionSnapshot();
    const [marker, isLoggedIn] = await Promise.all([
      core.storage.secrets.getItem('authSessionPending'),
      records.isLoggedIn(),
    ]);
    // A stopped renewal leaves no doubt who is signed in, and another window may just be at one.
    const isMarked = marker !== null && marker !== RENEWAL;
    // A changed session is published as a new object, so finding the same one means that no write
    // began or ended during the reads. Otherwise the marker of a write still under way could pass
    // for one left behind.
    const isAtRest = !before.pending && getSessionSnapshot() === before;
    return isAtRest && isLoggedIn && (isMarked || before.poisoned);
  }

  return {
    getAccountOwner,
    isAccountOwnerCurrent,
    isCurrentAccountOwner,
    isCurrentSignedOut: (epochs) => orFalse(isCurrentSignedOut(epochs)),
    getFinancialSession: () => orNull(readFinancialSession()),
    prepareFinancialSession,
    isCurrentFinancialSession: (session) => orFalse(isCurrentFinancialSession(session)),
    isSessionBroken,
  } satisfies Partial<AuthStore>;
}
