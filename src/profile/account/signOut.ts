import { replaceRoute } from '@/platform/navigation';
import { clearStoredToken } from '@/services/api';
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

/** Forgets the account on this device. True when it did, and nobody has signed in since. */
export async function eraseFromDevice(): Promise<boolean> {
  const screens = accountScreenStore.getSnapshot();
  const owner = await authStore.getAccountOwner({ settled: true });
  if (!owner || !accountScreenStore.isCurrent(screens)) return false; // another account by now
  try {
    const epochs = await authStore.purge(owner);
    return epochs !== false && (await isLeft(owner, epochs));
  } catch (error) {
    // Half erased. Without a token the signed-in pages are dead.
    if (!(await authStore.getAccessToken())) replaceRoute('/login');
    throw error;
  }
}
