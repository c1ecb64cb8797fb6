import type { Translate } from '@/i18n';
import { systemAlert } from '@/platform/systemAlert';

/** For a claim of which nobody could find out whether the server has taken it. */
export const alertUnclearClaim = (t: Translate) =>
  systemAlert(
    t('campaignDetail.claimResultUnknownTitle'),
    t('campaignDetail.claimResultUnknownHint'),
  );
