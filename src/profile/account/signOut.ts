import { settleWithin } from '@/loading/settleWithin';
import { replaceRoute } from '@/platform/navigation';
import { deletePictureCopies } from '@/platform/pictureCopies';
import { clearStoredToken } from '@/services/api/client';
import { accountScreenStore, type AccountOwner, authStore, type SignOutEpochs } from '@/session';

/** False when somebody else came in meanwhile, whose page it then is. */
async function isLeft(owner: AccountOwner | null, epochs: SignOutEpochs) {
  if (owner) await clearStoredToken(owner.token);
  return authStore.isCurrentSignedOut(epochs);
}

/** Signs this device out and opens the sign-in. */
export async function signOut(): Promise<void> {
  const owner = await authStore.getAccountOwner({ settled: true });
  // A write that died leaves a session without an owner, which only a sign-out mends.
  if (!owner && !(await authStore.isSessionBroken())) return;
  const epochs = await authStore.logout(owner ?? undefined);
  if (epochs && (await isLeft(owner, epochs))) replaceRoute('/login');
}

/** Payments that are just being made are waited for, but the person isn't. */
const FORGET_MS = 3000;

/** What the account leaves on the device outside of its session. */
async function forgetTraces(isAccountClosed: boolean) {
  const user = await authStore.getAuthUser();
  if (!user) return;
  const { forgetPayments } = await import('@/transfers/public/forgetPayments'); // a sign-out needs none of it
  const payer = { userId: user.id, walletAddress: user.walletAddress };
  await Promise.all([forgetPayments(payer, { isAccountClosed }), deletePictureCopies()]);
}

/**
 * Forgets the account on this device. True when it did, and nobody has signed in since. After a failure
 * that left the account signed in, it can be called again.
 */
export async function eraseFromDevice({ isAccountClosed = false } = {}): Promise<boolean> {
  const screens = accountScreenStore.getSnapshot();
  const owner = await authStore.getAccountOwner({ settled: true });
  if (!accountScreenStore.isCurrent(screens)) return false; // another account by now
  // An erasing that died leaves a session without an owner, which only another one ends.
  if (!owner && !(await authStore.isSessionBroken())) return false;
  // Before the account itself: should the app be stopped here, the person can ask for it again.
  const forgetting = forgetTraces(isAccountClosed).catch((error) =>
    console.warn('[account.forgetTraces] failed:', error),
  );
  await settleWithin(forgetting, FORGET_MS, undefined);
  try {
    const epochs = await authStore.purge(owner ?? undefined);
    return epochs !== false && (await isLeft(owner, epochs));
  } catch (error) {
    if (await authStore.getAccessToken()) throw error;
    replaceRoute('/login'); // half erased: without a token the signed-in pages are dead
    return false;
  }
}
