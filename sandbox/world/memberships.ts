/*
 * Membership is a card that ties an account to a merchant, and only cards in state ACTIVE count.
 * Spending adds up in the card's progress until it reaches the threshold, which lifts the card to
 * VIP and notes the change in its history.
 */
import type { World } from './createWorld';
import { newId } from './ids';
import type { Account } from './records';

/** Whether somebody is a member of the merchant, of at least this level. */
export const hasMembership = (
  world: World,
  account: Account,
  merchantId: string,
  level: 'MEMBER' | 'VIP',
) =>
  world.memberships.find(
    (card) =>
      card.accountId === account.id &&
      card.merchantId === merchantId &&
      card.state === 'ACTIVE' &&
      (level === 'MEMBER' || card.level === 'VIP'),
  ) !== undefined;

/** What members spend at their merchant counts towards the next level. */
export function countTowardsMembership(
  world: World,
  { accountId, merchantId, cents }: { accountId: string; merchantId: string; cents: number },
) {
  const card = world.memberships.find(
    (one) => one.accountId === accountId && one.merchantId === merchantId && one.state === 'ACTIVE',
  );
  // Without an active card, or on a card without progress, spending isn't counted.
  if (!card?.progress) return;
  const netCents = Number(card.progress.netCents) + cents;
  card.progress = { ...card.progress, netCents: String(netCents) };
  // With netCents at 9000, a threshold of 10000 and 1000 spent, the sum is no longer below the
  // threshold and the level changes. A VIP card goes on counting but gets no further history
  // entry.
  if (card.level === 'VIP' || netCents < Number(card.progress.thresholdCents)) return;
  card.level = 'VIP';
  card.history.unshift({
    id: newId(),
    createdAt: world.clock.isoNow(),
    action: 'AUTO_LEVEL',
    fromLevel: 'MEMBER',
    toLevel: 'VIP',
    rule: { version: card.progress.ruleVersion },
    netCents: String(netCents),
  });
}
