/*
 * Turns the address of a page into a post on screen: readSharedTarget checks the ids, the overlay
 * loads and shows what they name, and closing it navigates back. An address without a usable id
 * gets the unavailable message and never reaches the overlay.
 */
import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { TitledPage } from '@/ui/TitledPage';

import { LedgerSharedPostOverlay } from './LedgerSharedPostOverlay';
import { PostUnavailable } from './PostUnavailable';
import { readSharedTarget } from './readSharedTarget';

/** A post as a page of its own, as notices open it. */
export function LedgerPostRoute() {
  const { t } = useTranslation();
  const parameters = useTextParameters<'/ledger-post'>();
  const target = readSharedTarget(parameters);
  if (!target) {
    return (
      <TitledPage title={t('ledger.sharedPost')}>
        <PostUnavailable />
      </TitledPage>
    );
  }
  // Address parameters are text, so the comments open at once for "1" and for no other value.
  return (
    <LedgerSharedPostOverlay
      target={target}
      onClose={goBack}
      expandComments={parameters.comments === '1'}
    />
  );
}
