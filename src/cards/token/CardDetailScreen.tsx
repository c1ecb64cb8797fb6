import { useState } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';

import { HeldTokenPage } from './HeldTokenPage';
import { type OpeningParameters, readOpenedToken } from './openedToken';
import { TokenLoading, TokenUnavailable } from './placeholders';
import { useHeldToken } from './useHeldToken';
import { useLooks } from './useLooks';

/** One Token that the user holds. */
export function CardDetailScreen() {
  const parameters = useTextParameters<'/card-detail'>();
  const { look, lookAgain } = useLooks();
  return (
    <OpenedTokenPage
      // Balance and rights may have changed between two looks, so the next one begins with nothing.
      key={JSON.stringify([look, parameters])}
      parameters={parameters}
      onLookAgain={lookAgain}
    />
  );
}

type Props = { parameters: OpeningParameters; onLookAgain: () => void };

function OpenedTokenPage({ parameters, onLookAgain }: Props) {
  const [opened] = useState(() => readOpenedToken(parameters));
  const held = useHeldToken(opened);
  if (held.phase === 'loading') return <TokenLoading />;
  // Opened for one session, the page asks first whether it still is that session.
  const refresh = opened.personalTarget ? onLookAgain : held.refresh;
  if (held.phase === 'failed' || !held.data.card) return <TokenUnavailable onRetry={refresh} />;
  return (
    <HeldTokenPage
      {...held.data}
      card={held.data.card}
      opened={opened}
      isRefreshing={held.isRefreshing}
      onRefresh={refresh}
      onBalanceMoved={held.reload}
    />
  );
}
