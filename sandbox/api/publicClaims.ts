/*
 * Shows gift campaigns to anybody and lets an account claim one. The first claim takes a place by
 * making a reservation, which then moves on by timers; a later claim on it starts the transfer
 * from the issuer's wallet. The reservation's phase is shared by the timers, the claim calls and
 * the transfer's callbacks, so each step looks at it or sets it.
 */
import type { PublicClaimCampaign, PublicClaimProgress } from '@/services/api/types';

import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { newId } from '../world/ids';
import { hasMembership } from '../world/memberships';
import { moveValue } from '../world/moveValue';
import type { Account, PublicClaim, Reservation } from '../world/records';
import { issuerOf } from '../world/tokens';
import { type Call, forAccounts, forAnybody } from './call';

/**
 * Expiry wins over the stored status, so a campaign that was never marked as ended still reads as
 * ENDED once its time is past.
 */
const statusOf = (world: World, claim: PublicClaim) =>
  world.clock.isPast(claim.expiresAt) ? 'ENDED' : claim.status;

function claimView(world: World, claim: PublicClaim): PublicClaimCampaign {
  const token = world.tokens.get(claim.tokenAddress)!;
  const merchant = issuerOf(world, token);
  return {
    id: claim.id,
    title: claim.title,
    artworkUrl: claim.artworkUrl,
    merchantName: merchant.name,
    ...(merchant.logoUrl && { merchantLogoUrl: merchant.logoUrl }),
    amountPerClaim: String(claim.cents),
    tokenName: token.name,
    tokenSymbol: token.symbol,
    requiredMembership: claim.requiredMembership,
    remaining: claim.remaining,
    startsAt: claim.startsAt,
    expiresAt: claim.expiresAt,
    status: statusOf(world, claim),
  };
}

/**
 * FAILED is not terminal, because another claim on the same reservation starts the payout again.
 */
const progress = ({ id, phase }: Reservation): PublicClaimProgress => ({
  reservationId: id,
  phase,
  terminal: phase === 'CONFIRMED' || phase === 'RECONCILIATION_REQUIRED',
});

const findReservation = ({ world, account }: Call, claimId: string) =>
  world.reservations.find((one) => one.claimId === claimId && one.accountId === account.id);

const findClaim = (world: World, id: string) =>
  world.publicClaims.get(id) ?? refuse(404, 'Claim not found');

/**
 * Applies only when a new reservation is made; an account that already holds one is not tested
 * again. The account's own settings and membership are tested before the state of the campaign.
 */
function checkMayReserve(world: World, account: Account, claim: PublicClaim) {
  const { requiredMembership, merchantId } = claim;
  if (!account.receiveAirdrops) refuse(403, 'AIRDROP_RECEIVING_DISABLED');
  if (requiredMembership && !hasMembership(world, account, merchantId, requiredMembership)) {
    refuse(403, 'MEMBERSHIP_CAMPAIGN_REQUIRED');
  }
  const status = statusOf(world, claim);
  if (status === 'ENDED') refuse(409, 'Campaign ended');
  if (status === 'PAUSED') refuse(409, 'Campaign paused');
  if (!world.clock.isPast(claim.startsAt)) refuse(409, 'Campaign has not started');
  if (claim.remaining <= 0) refuse(409, 'Campaign sold out');
}

/** A reservation gets ready by itself, in two steps. */
function prepare(world: World, reservation: Reservation) {
  const { settleMs } = world.settings;
  // Without a settle time no timers run and the reservation stays RESERVED, a phase from which a
  // claim can still pay out.
  if (settleMs === null) return;
  // With settleMs at 3000 the phase becomes CREATING after 1500 and READY after 3000. Each timer
  // tests the phase first, because a payout may have begun meanwhile and must not be set back.
  world.clock.after(settleMs / 2, () => {
    if (reservation.phase === 'RESERVED') reservation.phase = 'CREATING';
  });
  world.clock.after(settleMs, () => {
    if (reservation.phase === 'CREATING') reservation.phase = 'READY';
  });
}

function payOut(world: World, account: Account, claim: PublicClaim, reservation: Reservation) {
  const token = world.tokens.get(claim.tokenAddress)!;
  moveValue(world, {
    type: 'AIRDROP_CLAIM',
    token,
    cents: claim.cents,
    from: issuerOf(world, token).wallet,
    to: account.wallet,
    entityId: claim.id,
    actorId: account.id,
    onSucceeded: () => void (reservation.phase = 'CONFIRMED'),
    onFailed: () => void (reservation.phase = 'FAILED'),
  });
  // Set once moveValue has returned, so the callbacks above must run later or their phase would be
  // lost. TRANSFERRING also keeps a repeated claim from paying twice.
  reservation.phase = 'TRANSFERRING';
}

export const publicClaims = forAnybody({
  'GET /public-claims/:claimId': ({ world }, claimId) =>
    claimView(world, findClaim(world, claimId)),

  'GET /public-claims/welcome/:merchantId': ({ world }, merchantId) => {
    const gift = world.publicClaims.find(
      (claim) =>
        claim.welcome && claim.merchantId === merchantId && statusOf(world, claim) === 'ACTIVE',
    );
    return claimView(world, gift ?? refuse(404, 'No welcome gift'));
  },
});

export const myPublicClaims = forAccounts({
  'GET /public-claims/:claimId/mine': (call, claimId) => {
    // An unknown campaign gives a 404, while a known one without a reservation gives null.
    const reservation = findReservation(call, findClaim(call.world, claimId).id);
    return reservation ? progress(reservation) : null;
  },

  'POST /public-claims/:claimId/claim': (call, claimId) => {
    const { world, account } = call;
    const claim = findClaim(world, claimId);
    let reservation = findReservation(call, claimId);
    if (!reservation) {
      checkMayReserve(world, account, claim);
      // The place is used up on reserving and not on payment, so retries after a failure do not
      // take another.
      claim.remaining -= 1;
      const fresh = { id: newId(), claimId, accountId: account.id, phase: 'RESERVED' as const };
      reservation = world.reservations.put(fresh);
      prepare(world, reservation);
    } else if (['RESERVED', 'READY', 'FAILED'].includes(reservation.phase)) {
      payOut(world, account, claim, reservation);
    }
    return progress(reservation);
  },
});
