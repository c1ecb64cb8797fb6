import { useClock } from './useClock';

/** The time for whatever says "Today" or "Yesterday". It is drawn again at midnight. */
export const useDayClock = () => useClock([new Date().setHours(24, 0, 0, 0)]);
