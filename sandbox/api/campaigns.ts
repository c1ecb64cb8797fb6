/*
 * Lists campaigns, records who joined, and pays rewards from the issuer's wallet. Joining stores a
 * participation, and claiming needs that record. A claim starts a value move and keeps its
 * operation id on the participation; when the move succeeds, its callback stamps claimedAt, which
 * rules out further claims.
 */
import type { Campaign, CampaignParticipation } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { accepted } from '../views/money';
import { display } from '../world/amounts';
import type { World } from '../world/createWorld';
import { newId } from '../world/ids';
import { isOpen, moveValue } from '../world/moveValue';
import type { CampaignRecord, Participation } from '../world/records';
import { issuerOf } from '../world/tokens';
import { type Call, forAccounts } from './call';
import { newestFirst, pageOf } from './lists';

/**
 * The end time wins over the stored status, and nothing is written back: a record stored as ACTIVE
 * whose endTime has passed reads ENDED here.
 */
const statusOf = (world: World, { status, endTime }: CampaignRecord) =>
  world.clock.isPast(endTime) ? 'ENDED' : status;

function campaignView(world: World, campaign: CampaignRecord): Campaign {
  // Relies on the campaign's token being in world.tokens; there is no fallback for a missing one.
  const token = world.tokens.get(campaign.tokenAddress)!;
  return {
    id: campaign.id,
    name: campaign.name,
    type: campaign.type,
    status: statusOf(world, campaign),
    description: campaign.description,
    merchant: { name: issuerOf(world, token).name },
    startTime: campaign.startTime,
    endTime: campaign.endTime,
    amountPerUser: display(campaign.cents, token.type),
    token: { name: token.name, symbol: token.symbol },
    tokenAddress: token.id,
  };
}

/**
 * A claim counts as claimed only once claimedAt is set, so it still reads false while the payout
 * is running.
 */
const participationView = (world: World, one: Participation): CampaignParticipation => ({
  id: one.id,
  campaignId: one.campaignId,
  claimed: one.claimedAt !== undefined,
  claimedAt: one.claimedAt ?? null,
  createdAt: one.createdAt,
  campaign: campaignView(world, world.campaigns.get(one.campaignId)!),
});

const findCampaign = (world: World, id: string) =>
  world.campaigns.get(id) ?? refuse(404, 'Campaign not found');

const findParticipation = ({ world, account }: Call, campaignId: string) =>
  world.participations.find((one) => one.campaignId === campaignId && one.accountId === account.id);

export const campaigns = forAccounts({
  'GET /campaigns/active': ({ world, query }) => {
    // The start is checked separately because statusOf looks only at the end; a campaign yet to
    // start may already read ACTIVE.
    const running = world.campaigns.filter(
      (one) => statusOf(world, one) === 'ACTIVE' && world.clock.isPast(one.startTime),
    );
    return pageOf(running, query, (campaign) => campaignView(world, campaign));
  },

  'GET /campaigns/my': ({ world, account, query }) => {
    const mine = world.participations.filter(({ accountId }) => accountId === account.id);
    const page = pageOf(newestFirst(mine), query, (one) => participationView(world, one));
    return { ...page, pageSize: Number(query.pageSize ?? 20) };
  },

  'GET /campaigns/:campaignId': ({ world }, campaignId) =>
    campaignView(world, findCampaign(world, campaignId)),

  'POST /campaigns/:campaignId/join': (call, campaignId) => {
    const { world, account } = call;
    const campaign = findCampaign(world, campaignId);
    // Joining twice is accepted without a second record. This stands before the status checks, so
    // a repeat is not refused even after the campaign has ended.
    if (findParticipation(call, campaignId)) return;
    if (statusOf(world, campaign) === 'ENDED') refuse(409, 'This campaign has ended');
    // The stored status is enough here, since the line above has already dealt with a passed end
    // time.
    if (campaign.status !== 'ACTIVE') refuse(409, 'This campaign is not running');
    const createdAt = world.clock.isoNow();
    world.participations.put({ id: newId(), campaignId, accountId: account.id, createdAt });
  },

  'POST /campaigns/:campaignId/claim': (call, campaignId) => {
    const { world, account } = call;
    const campaign = findCampaign(world, campaignId);
    const participation =
      findParticipation(call, campaignId) ?? refuse(409, 'Join the campaign first');
    if (participation.claimedAt) refuse(409, 'Reward already claimed');
    const running = world.operations.get(participation.operationId ?? '');
    // A repeated claim gets the operation that is still open instead of a second payout. If that
    // one closed without success, claimedAt is still empty and a new move starts.
    if (running && isOpen(running)) return accepted(running);

    const token = world.tokens.get(campaign.tokenAddress)!;
    const operation = moveValue(world, {
      type: 'CAMPAIGN_CLAIM',
      token,
      cents: campaign.cents,
      from: issuerOf(world, token).wallet,
      to: account.wallet,
      entityId: campaign.id,
      actorId: account.id,
      // Stamped on success rather than on request, so a failed payout does not use up the reward.
      onSucceeded() {
        participation.claimedAt = world.clock.isoNow();
      },
    });
    // Without this id the next claim could not find the running move and would pay again.
    participation.operationId = operation.id;
    return accepted(operation);
  },
});
