import type { World } from './createWorld';
import { newId } from './ids';
import { moveValue } from './moveValue';
import type { Account, Airdrop, DropboxRow } from './records';
import { sendPush } from './sendPush';

const addItem = (world: World, airdrop: Airdrop, account: Account, createdAt: string) =>
  world.dropboxRows.put({
    id: newId(),
    accountId: account.id,
    airdropId: airdrop.id,
    type: 'AIRDROP_DROPBOX',
    body: airdrop.title,
    claimStatus: 'UNCLAIMED',
    tokenAddress: airdrop.tokenAddress,
    cents: airdrop.cents,
    expiresAt: airdrop.expiresAt,
    createdAt,
  });

/** Puts an airdrop into the dropbox of a person who wants such things, and says so. */
export function offerAirdrop(world: World, airdrop: Airdrop, account: Account) {
  if (!account.receiveAirdrops) return;
  announceDropboxRow(world, addItem(world, airdrop, account, world.clock.isoNow()));
}

/**
 * Somebody's item of an airdrop. Whoever came after the airdrop was made, or wants none sent, gets one
 * when they see it at the merchant's: it can be claimed there, and claims go through the dropbox.
 */
export function itemOfAirdrop(world: World, airdrop: Airdrop, account: Account) {
  const present = world.dropboxRows.find(
    ({ accountId, airdropId }) => accountId === account.id && airdropId === airdrop.id,
  );
  const isOpen = !world.clock.isPast(airdrop.expiresAt) && !airdrop.claimedBy.includes(account.id);
  return present ?? (isOpen ? addItem(world, airdrop, account, airdrop.createdAt) : undefined);
}

export function announceDropboxRow(world: World, { id, accountId, tokenAddress }: DropboxRow) {
  sendPush(world, accountId, {
    data: { deepLink: `/dropbox?focusItemId=${id}` },
    notification: { title: 'A gift for you', body: world.tokens.get(tokenAddress)?.name ?? '' },
  });
}

/** Pays a dropbox item out of its merchant's wallet. */
export function claimDropboxRow(world: World, account: Account, row: DropboxRow) {
  const token = world.tokens.get(row.tokenAddress)!;
  const airdrop = row.airdropId ? world.airdrops.get(row.airdropId) : undefined;
  row.claimStatus = 'PROCESSING';
  delete row.errorMessage;
  return moveValue(world, {
    type: 'AIRDROP_CLAIM',
    token,
    cents: row.cents,
    from: world.merchants.get(token.merchantId)!.wallet,
    to: account.wallet,
    entityId: row.airdropId ?? row.id,
    actorId: account.id,
    onSucceeded() {
      row.claimStatus = 'CLAIMED';
      row.claimedAt = world.clock.isoNow();
      airdrop?.claimedBy.push(account.id);
    },
    onFailed({ errorMessage }) {
      row.claimStatus = 'FAILED';
      row.errorMessage = errorMessage ?? 'The transfer did not go through';
    },
  });
}
