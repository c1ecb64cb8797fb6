import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';

import { LedgerSharedPostOverlay } from './LedgerSharedPostOverlay';
import { readSharedTarget } from './readSharedTarget';

/** A post as a page of its own, as notices open it. */
export function LedgerPostRoute() {
  const parameters = useTextParameters<'/ledger-post'>();
  return (
    <LedgerSharedPostOverlay
      target={readSharedTarget(parameters)}
      onClose={goBack}
      expandComments={parameters.comments === '1'}
    />
  );
}
