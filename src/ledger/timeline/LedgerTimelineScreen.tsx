import { useTranslation } from '@/i18n';
import { RetryPage } from '@/ui/RetryPage';

import { Timeline } from './Timeline';
import { TimelineLoading } from './TimelineLoading';
import { useViewer } from './useViewer';

type Props = {
  /** Moves when posts were shown elsewhere, where they may have been liked. */
  postVisits: number;
};

/** What the viewer and their friends posted, did and saved. */
export function LedgerTimelineScreen({ postVisits }: Props) {
  const { t } = useTranslation();
  const viewer = useViewer();
  if (viewer.phase === 'loading') return <TimelineLoading />;
  if (viewer.phase === 'failed') {
    return <RetryPage message={t('ledger.timelineLoadFailed')} onRetry={viewer.refresh} />;
  }
  return <Timeline viewer={viewer.data} postVisits={postVisits} />;
}
