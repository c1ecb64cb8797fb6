import { useIsFocused } from 'expo-router';

import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';

import { LedgerSharedPostOverlay } from './LedgerSharedPostOverlay';
import { readSharedTarget } from './readSharedTarget';

/** A post as a page of its own, as notices open it. */
export function LedgerPostRoute() {
  const parameters = useTextParameters<'/ledger-post'>();
  const isFocused = useIsFocused(); // it would cover the pages that it opens
  return (
    <LedgerSharedPostOverlay
      target={readSharedTarget(parameters)}
      visible={isFocused}
      onClose={goBack}
      expandComments={parameters.comments === '1'}
    />
  );
}
