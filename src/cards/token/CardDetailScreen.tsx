import { useState } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';

import { HeldTokenPage, type HeldTokenPageProps } from './HeldTokenPage';
import { isAirdropMeant, type OpeningParameters, readOpenedToken } from './openedToken';
import { TokenLoading, TokenUnavailable } from './placeholders';
import { useHeldToken } from './useHeldToken';
import { useLooks } from './useLooks';

/** One Token that the user holds. */
export function CardDetailScreen() {
  const parameters = useTextParameters<'/card-detail'>();
  return <OpenedTokenScreen key={JSON.stringify(parameters)} parameters={parameters} />;
}

function OpenedTokenScreen({ parameters }: { parameters: OpeningParameters }) {
  const [opened] = useState(() => readOpenedToken(parameters));
  const [isAirdropSought, setAirdropSought] = useState(isAirdropMeant(opened));
  const { look, lookAgain } = useLooks();
  return (
    <LoadedTokenPage
      // Balance and rights may have changed between two looks, so the next one begins with nothing.
      key={look}
      opened={opened}
      isAirdropSought={isAirdropSought}
      onScrolled={() => setAirdropSought(false)}
      onLookAgain={lookAgain}
    />
  );
}

type Props = Pick<HeldTokenPageProps, 'opened' | 'isAirdropSought' | 'onScrolled'> & {
  onLookAgain: () => void;
};

function LoadedTokenPage({ opened, onLookAgain, ...scrolling }: Props) {
  const held = useHeldToken(opened);
  if (held.phase === 'loading') return <TokenLoading />;
  // Opened for one session, the page asks first whether it still is that session.
  const refresh = opened.personalTarget ? onLookAgain : held.refresh;
  if (held.phase === 'failed' || !held.data.card) return <TokenUnavailable onRetry={refresh} />;
  return (
    <HeldTokenPage
      {...held.data}
      {...scrolling}
      card={held.data.card}
      opened={opened}
      isRefreshing={held.isRefreshing}
      onRefresh={refresh}
      onBalanceMoved={held.reload}
    />
  );
}
