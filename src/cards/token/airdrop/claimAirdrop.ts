import { accepted } from '@/services/api/accepted';
import { claimDropboxItem } from '@/services/api/dropbox';
import type { MerchantAirdrop } from '@/services/api/types';
import { type ClaimProblem, claimProblemOf } from '@/tokens/claimProblemOf';

/** After a failure the airdrop itself has the last word: maybe only the answer was lost. */
export async function claimAirdrop(
  itemId: string,
  readAirdrop: () => Promise<MerchantAirdrop | null>,
): Promise<'accepted' | ClaimProblem> {
  try {
    await accepted(claimDropboxItem(itemId));
    return 'accepted';
  } catch (error) {
    const airdrop = await readAirdrop().catch(() => undefined);
    if (airdrop === undefined) return claimProblemOf(error);
    const hasArrived = airdrop?.claimPending || airdrop?.myStatus === 'CLAIMED';
    return hasArrived ? 'accepted' : 'failed';
  }
}
