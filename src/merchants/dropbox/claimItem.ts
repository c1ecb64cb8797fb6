import { announceClaim } from '@/tokens/airdropClaims';
import { type ClaimProblem, claimProblemOf } from '@/tokens/claimProblemOf';
import { accepted } from '@/services/api/accepted';
import { syncConsumerBalance } from '@/services/api/assets';
import { claimDropboxItem } from '@/services/api/dropbox';
import type { DropboxItem } from '@/services/api/types';

import { isNoLongerOffered } from './dropboxRules';
import { readDropboxPage } from './readDropboxPage';

/** "outdated": the item is no longer what the list shows. */
export type ClaimOutcome = 'claimed' | 'outdated' | ClaimProblem;

export async function claimItem({ id, tokenAddress }: DropboxItem): Promise<ClaimOutcome> {
  const outcome = await claim(id);
  if (outcome !== 'claimed') return outcome;
  announceClaim(id);
  if (tokenAddress) {
    syncConsumerBalance(tokenAddress).catch(() => {
      // Only makes the wallet show it sooner.
    });
  }
  return outcome;
}

/** After a failure the item itself has the last word: maybe only the answer was lost. */
async function claim(id: string): Promise<ClaimOutcome> {
  try {
    await accepted(claimDropboxItem(id));
    return 'claimed';
  } catch (error) {
    const item = await findItem(id).catch(() => undefined);
    if (item?.claimStatus === 'PROCESSING' || item?.claimStatus === 'CLAIMED') return 'claimed';
    if (isNoLongerOffered(error)) return 'outdated';
    return item ? 'failed' : claimProblemOf(error);
  }
}

async function findItem(id: string, cursor?: string): Promise<DropboxItem | undefined> {
  const { items, nextCursor } = await readDropboxPage(cursor);
  const found = items.find((item) => item.id === id);
  return found ?? (nextCursor ? findItem(id, nextCursor) : undefined);
}
