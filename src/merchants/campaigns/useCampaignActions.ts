/*
 * Gives a campaign's page its two actions, join and claim, with their busy flags and feedback. A
 * join is entered in the loaded campaign at once and then read again from the server. A claim ends
 * in one of two ways: an answer without an operation id means it is done, and one with an id is
 * tracked until its outcome arrives through the callbacks of useAsyncOperation. Both ways meet in
 * markClaimed, which changes the page and tells the list.
 */
import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import type { LoadedThing } from '@/loading/useLoaded';
import { systemAlert } from '@/platform/systemAlert';
import { accepted } from '@/services/api/accepted';
import { askTwice } from '@/services/api/askTwice';
import { syncConsumerBalance } from '@/services/api/assets';
import { claimCoupon, getUserCampaigns, joinCampaign } from '@/services/api/campaigns';
import type { Accepted, Campaign } from '@/services/api/types';
import { useAsyncOperation } from '@/services/api/useAsyncOperation';
import type { Feedback } from '@/ui/form/FeedbackCard';

import { findParticipation } from './findParticipation';
import { announceReward } from './rewardClaims';
import type { KnownCampaign } from './useCampaign';

/** The wallet shows a reward sooner with it, and without it all the same. */
const syncBalance = async ({ tokenAddress }: Campaign) => {
  // A failure is swallowed, because the claim has gone through by then and must not be reported as
  // failed.
  if (tokenAddress) await syncConsumerBalance(tokenAddress).catch(() => {});
};

/** What a refusal says. Faults of the program have no words for people. */
function reasonOf(error: unknown, ifSilent: string, ifUnclear: string) {
  // Only a plain Error may speak for itself: a TypeError, say, has another name and gets the
  // general words. A plain one without words gets `ifSilent`.
  if (!(error instanceof Error) || error.name !== 'Error') return ifUnclear;
  return wordsOf(error) || ifSilent;
}

/** After a failure the campaign itself has the last word: maybe only the answer was lost. */
async function claimReward(id: string): Promise<Partial<Accepted>> {
  try {
    return await askTwice(() => accepted(claimCoupon(id)));
  } catch (error) {
    // If this look fails too, null leads on to the first error, which tells more about the claim.
    const participation = await findParticipation(id, getUserCampaigns).catch(() => null);
    // An empty answer has no operation id, so `claim` treats it as done.
    if (participation?.claimed) return {};
    throw error;
  }
}

/** Joins a campaign and claims its reward. It serves one campaign only: another needs a component of its own. */
export function useCampaignActions(
  id: string,
  campaign: Campaign,
  { update, reload }: LoadedThing<KnownCampaign>,
) {
  const { t } = useTranslation();
  const joining = useAction();
  const claiming = useAction();
  // Covers the time after the request has been answered while its operation still runs, so the
  // claim button stays busy throughout.
  const [isFollowing, setFollowing] = useState(false);
  const [feedback, setFeedback] = useState<Feedback>();

  function endFollowing(outcome: Feedback) {
    setFollowing(false);
    setFeedback(outcome);
  }
  const operation = useAsyncOperation({
    // The reward is marked as claimed before following ends, so the button goes from busy to
    // claimed and isn't offered again in between.
    async onSuccess() {
      await syncBalance(campaign);
      markClaimed();
      endFollowing({
        tone: 'success',
        title: t('campaignDetail.claimSuccess'),
        message: t('campaignDetail.claimRewardSent'),
      });
      await reload();
    },
    onFailure: ({ errorMessage }) =>
      endFollowing({
        tone: 'error',
        title: t('campaignDetail.claimFailed'),
        message: getLocalizedApiErrorMessage(t, errorMessage, 'campaignDetail.claimFailedRetry'),
      }),
    // The outcome is unknown, so nothing is marked as claimed and the words are neutral.
    onNeedsReview: () =>
      endFollowing({
        tone: 'info',
        title: t('campaignDetail.claimResultUnknownTitle'),
        message: t('campaignDetail.claimResultUnknownHint'),
      }),
  });

  function markClaimed() {
    // Where there is no participation null stays null: a claim never makes up a join.
    update(({ participation, ...known }) => ({
      ...known,
      participation: participation && { ...participation, claimed: true },
    }));
    announceReward();
  }

  const join = () =>
    joining.run(
      () => askTwice(() => accepted(joinCampaign(id))),
      () => {
        // Stands in until the reload brings the server's own entry, so the buttons change without
        // waiting for it.
        const participation = { campaignId: id, claimed: false, claimedAt: null };
        update((known) => ({ ...known, participation }));
        systemAlert(t('campaignDetail.joinBtn'), t('campaignDetail.joinSuccess'));
        void reload();
      },
      (error) =>
        systemAlert(
          t('campaignDetail.joinBtn'),
          reasonOf(error, t('campaignDetail.joinFailed'), t('campaignDetail.joinFailedRetry')),
        ),
    );

  const claim = () =>
    claiming.run(
      async () => {
        // The status falls back to QUEUED only where it is undefined, and the empty object covers
        // an answer that is missing altogether.
        const { operationId, status = 'QUEUED', txHash } = (await claimReward(id)) ?? {};
        if (operationId) return { operationId, status };
        await syncBalance(campaign);
        return { txHash };
      },
      (claimed) => {
        if (!claimed.operationId) {
          const { txHash: hash } = claimed;
          markClaimed();
          return systemAlert(
            t('campaignDetail.claimSuccess'),
            hash ? t('campaignDetail.claimTxHash', { hash }) : t('campaignDetail.claimRewardSent'),
          );
        }
        // Set before tracking starts, so that an outcome that comes at once can still end it.
        setFollowing(true);
        setFeedback({
          tone: 'info',
          title: t('campaignDetail.claimSubmitted'),
          message: t('campaignDetail.claimSubmittedMsg'),
        });
        operation.track(claimed, { type: 'CAMPAIGN_CLAIM', entityType: 'CAMPAIGN', entityId: id });
      },
      (error) =>
        systemAlert(
          t('campaignDetail.claimBtn'),
          reasonOf(error, t('campaignDetail.claimFailed'), t('campaignDetail.claimFailedRetry')),
        ),
    );

  return {
    join,
    isJoining: joining.isBusy,
    claim,
    isClaiming: claiming.isBusy || isFollowing,
    feedback,
  };
}
