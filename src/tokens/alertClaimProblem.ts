import type { TextKey, Translate } from '@/i18n';
import { systemAlert } from '@/platform/systemAlert';

import type { ClaimProblem } from './claimProblemOf';

export function alertClaimProblem(t: Translate, problem: ClaimProblem, ifFailed: TextKey) {
  // A claim counts once, so without a network there is nothing to warn of.
  if (problem === 'unanswered') return systemAlert(t('common.networkError'));
  if (problem === 'failed') return systemAlert(t(ifFailed));
  systemAlert(
    t('campaignDetail.claimResultUnknownTitle'),
    t('campaignDetail.claimResultUnknownHint'),
  );
}
