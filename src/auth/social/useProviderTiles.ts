import { useEffect, useState } from 'react';

import { getServerEnvironmentSnapshot, isCurrentServerEnvironment } from '@/environment';
import { foreground } from '@/platform/foreground';

import type { SocialProvider } from './capabilities';
import { providerTiles } from './providerTiles';
import { socialProviders } from '.';

const RETRY_MS = 15_000;

type Offer = { key: string; tiles: SocialProvider[]; isUnavailable: boolean };

/** The providers on offer, kept fresh; the last good ones stay while the server is away. */
export function useProviderTiles(environmentKey: string) {
  const [offer, setOffer] = useState<Offer>({
    key: environmentKey,
    tiles: [],
    isUnavailable: false,
  });
  const [attempt, setAttempt] = useState(0);
  const { tiles, isUnavailable } =
    offer.key === environmentKey ? offer : { tiles: [], isUnavailable: false };

  useEffect(() => {
    const server = getServerEnvironmentSnapshot();
    let latest = 0;
    let isAway = false;
    const load = async () => {
      latest += 1;
      const mine = latest;
      const answer = await socialProviders().catch(() => undefined);
      if (mine !== latest || !isCurrentServerEnvironment(server)) return;
      isAway = !answer || answer.cached === true || answer.code !== 0;
      setOffer((last) => ({
        key: environmentKey,
        tiles: answer ? providerTiles(answer) : last.key === environmentKey ? last.tiles : [],
        isUnavailable: isAway,
      }));
    };
    void load();
    const unsubscribe = foreground.subscribe((isForeground) => {
      if (isForeground) void load();
    });
    const retrying = setInterval(() => {
      if (isAway && foreground.getSnapshot()) void load();
    }, RETRY_MS);
    return () => {
      latest = -1;
      unsubscribe();
      clearInterval(retrying);
    };
  }, [environmentKey, attempt]);

  function retry() {
    setOffer((last) => ({ ...last, isUnavailable: false }));
    setAttempt((count) => count + 1);
  }
  return { tiles, isUnavailable, retry };
}
