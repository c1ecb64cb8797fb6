import type { PublicClaimTarget } from '@/environment/createClaimLinks';
import { isSessionMissing, outcomeOf } from '@/loading/answerOf';
import { reuseEqual } from '@/loading/reuseEqual';
import { accepted } from '@/services/api/accepted';
import type { ApiEnvelope, PublicClaimCampaign, PublicClaimProgress } from '@/services/api/types';
import type { Runs } from '@/session';
import { createStore } from '@/store/createStore';

import type { ClearedClaim } from '../pending/createPublicClaimStore';
import { publicClaimUnavailableReason } from '../publicClaimUnavailableReason';
import { claimRefusalOf, type ClaimRefusal, isProgress } from './claimRules';

type PublicClaimState = {
  /** Null before the person has claimed; missing until the server has said. */
  progress?: PublicClaimProgress | null;
  hasReadFailed: boolean;
  isSignedOut: boolean;
  isSubmitting: boolean;
  problem?: ClaimRefusal;
};

type Dependencies = {
  target: PublicClaimTarget;
  runs: Runs;
  getMyPublicClaim(campaignId: string): Promise<ApiEnvelope<PublicClaimProgress | null>>;
  claimPublicCampaign(campaignId: string): Promise<ApiEnvelope<PublicClaimProgress | null>>;
  clearPendingPublicClaim(target: PublicClaimTarget): Promise<ClearedClaim>;
  getUserId(): Promise<string | undefined>;
  recoverAppClipClaim(): Promise<void>;
  bindAppClipClaim(target: PublicClaimTarget, userId: string): Promise<string | null>;
  finishAppClipClaim(id: string, userId: string): Promise<void>;
  discardAppClipHandoff(id: string): Promise<void>;
};

type Step = 'claim' | 'continue';

/**
 * One person's claim of one campaign, as its page follows it. The server takes both steps with the same
 * request: a claim reserves, and once that is ready the next one pays out. The steps that were meant to
 * need no tap are taken here, each of them once.
 */
export function createPublicClaim(dependencies: Dependencies) {
  const { target, runs } = dependencies;
  const { campaignId } = target;
  const store = createStore<PublicClaimState>({
    hasReadFailed: false,
    isSignedOut: false,
    isSubmitting: false,
  });
  const change = (changes: Partial<PublicClaimState>) =>
    store.set(reuseEqual(store.getSnapshot(), { ...store.getSnapshot(), ...changes }));

  let campaign: PublicClaimCampaign | undefined;
  let isReading = false;
  let isClaiming = false;
  let hasClaimed = false;
  let hasContinued = false;

  let recovery: Promise<void> | undefined;
  let isTakenOver = false;
  let isAutoClaimDue = false;
  let handOver: { id: string; userId: string; isTried?: boolean } | undefined;

  /** From here on the page alone knows of the claim that led to it. */
  async function takeOver() {
    const cleared = await dependencies.clearPendingPublicClaim(target).catch(() => false as const);
    if (cleared && cleared.autoClaim) isAutoClaimDue = true;
    const userId = await dependencies.getUserId();
    const id = userId && (await dependencies.bindAppClipClaim(target, userId));
    if (id) handOver = { id, userId };
    isTakenOver = true;
  }

  /** The step to take without a tap, if any. */
  async function findNextStep(
    offer: PublicClaimCampaign,
    progress: PublicClaimProgress | null,
  ): Promise<Step | undefined> {
    const reason = publicClaimUnavailableReason(offer, Date.now());
    const phase = progress?.phase;
    const isActive = offer.status === 'ACTIVE';
    const isOpen = isActive && !progress && !reason;

    if (handOver) {
      const isReserved = isActive && phase === 'RESERVED' && (!reason || reason === 'soldOut');
      const isMissed = !progress && (reason === 'ended' || reason === 'expired');
      if (phase === 'CONFIRMED' || progress?.terminal || isMissed) {
        await dependencies.finishAppClipClaim(handOver.id, handOver.userId);
        await dependencies.discardAppClipHandoff(handOver.id);
        handOver = undefined;
      } else if (!handOver.isTried && !hasClaimed && (isOpen || isReserved)) {
        handOver.isTried = true;
        return 'claim';
      } else if (phase === 'READY' && !hasContinued) return 'continue';
    }

    const isAutoClaim = isAutoClaimDue;
    isAutoClaimDue = false; // one chance
    if (isAutoClaim && isOpen && !hasClaimed) return 'claim';
    return phase === 'READY' && hasClaimed && !hasContinued ? 'continue' : undefined;
  }

  async function follow(isWanted: () => Promise<boolean>) {
    recovery ??= dependencies.recoverAppClipClaim();
    await recovery;
    const progress = await accepted(dependencies.getMyPublicClaim(campaignId));
    if (!(await isWanted())) return;
    // A claim whose answer was lost has still been made: its failure holds only while nothing has moved.
    const { progress: former, problem } = store.getSnapshot();
    const hasMoved = progress?.phase !== former?.phase;
    change({
      progress,
      problem: hasMoved ? undefined : problem,
      hasReadFailed: false,
      isSignedOut: false,
    });
    if (!campaign) return;
    if (!isTakenOver) await takeOver();
    if (!(await isWanted())) return;
    const step = await findNextStep(campaign, progress);
    if (step) void submit(step);
  }

  async function refresh() {
    if (isReading || isClaiming) return;
    isReading = true;
    // A claim that begins meanwhile overtakes this: an older answer mustn't hide the newer one.
    const outcome = await outcomeOf(runs, ({ isWanted }) => follow(isWanted));
    isReading = false;
    if (!outcome || 'data' in outcome) return;
    change(isSessionMissing(outcome.error) ? { isSignedOut: true } : { hasReadFailed: true });
  }

  async function send(): Promise<PublicClaimProgress> {
    const answer = await accepted(dependencies.claimPublicCampaign(campaignId));
    if (isProgress(answer)) return answer;
    const progress = await accepted(dependencies.getMyPublicClaim(campaignId));
    if (isProgress(progress)) return progress;
    throw new Error('Claim accepted without a readable reservation');
  }

  async function submit(step: Step) {
    if (isClaiming) return;
    isClaiming = true;
    if (step === 'claim') hasClaimed = true;
    else hasContinued = true;
    change({ isSubmitting: true, problem: undefined });
    const outcome = await outcomeOf(runs, send);
    // Also without an outcome that counts: the next look at the server shows where the claim stands.
    isClaiming = false;
    change({ isSubmitting: false });
    if (!outcome) return;
    if ('data' in outcome) return change({ progress: outcome.data });
    hasClaimed = false;
    change({ problem: claimRefusalOf(outcome.error) });
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    refresh,
    claim: () => submit('claim'),

    /** Nothing happens by itself before the person can see what is claimed. */
    show(loaded: PublicClaimCampaign) {
      if (loaded.id !== campaignId) return;
      campaign = loaded;
      void refresh();
    },
  };
}
