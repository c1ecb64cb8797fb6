import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getConsumerAssetDetail } from '@/services/api/assets';
import { authStore } from '@/session';

import { isMeantFor, isTheOpened, type OpenedToken } from './openedToken';

/** The user's own wallet. Fails when the page isn't for them, and then nothing is asked of the server. */
async function findOwnWallet(opened: OpenedToken): Promise<string> {
  if (opened.personalTarget) {
    const session = await authStore.prepareFinancialSession();
    if (session && isMeantFor(opened, session)) return session.walletAddress;
    throw new Error('The page was opened for another session');
  }
  const [user, contexts] = await Promise.all([
    authStore.getAuthUser(),
    authStore.getAuthContexts(),
  ]);
  const personal = contexts.find(({ type }) => type === 'PERSONAL');
  const wallet = personal?.walletAddress ?? user?.walletAddress;
  if (user?.id && wallet) return wallet;
  throw new Error('The account has no wallet');
}

async function load(opened: OpenedToken) {
  const walletAddress = await findOwnWallet(opened);
  const card = await accepted(getConsumerAssetDetail(opened.address));
  return { walletAddress, card: isTheOpened(opened, card) ? card : null };
}

/** The Token of the page as the user holds it, or no card where the server answered with another one. */
export const useHeldToken = (opened: OpenedToken) =>
  useLoaded(
    () =>
      load(opened).catch((error) => {
        console.error('Failed to load card detail:', error);
        throw error;
      }),
    [opened],
  );
