import { useEffect, useState } from 'react';

const WAIT_SECONDS = 60;

/** The seconds until another code may be sent; 0 when it may be sent now. */
export function useResendCountdown({ startsAtOnce = false } = {}) {
  const [seconds, setSeconds] = useState(startsAtOnce ? WAIT_SECONDS : 0);
  const [startedAt, setStartedAt] = useState(() => (startsAtOnce ? Date.now() : undefined));

  useEffect(() => {
    if (startedAt === undefined) return;
    const ticker = setInterval(() => {
      // Counted from the start: a phone that slept in between doesn't wait for lost ticks.
      const left = WAIT_SECONDS - Math.round((Date.now() - startedAt) / 1000);
      setSeconds(Math.max(0, left));
      if (left <= 0) clearInterval(ticker);
    }, 1000);
    return () => clearInterval(ticker);
  }, [startedAt]);

  return {
    seconds,
    start() {
      setSeconds(WAIT_SECONDS);
      setStartedAt(Date.now());
    },
  };
}
