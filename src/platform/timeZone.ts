import { foreground } from './foreground';

// Enough of them to have left the engine's memory before they come again.
const FIRST_YEAR = 1971;
const YEARS = 37;

/**
 * The phone's engine keeps the time zone that it began with. It looks again only when asked about a time that
 * it doesn't remember, so each return to the app asks about another one.
 */
export function followTimeZone() {
  let returns = 0;
  return foreground.subscribe((isForeground) => {
    if (!isForeground) return;
    const month = Math.floor(returns / YEARS) % 12;
    new Date(FIRST_YEAR + (returns % YEARS), month).getTimezoneOffset();
    returns += 1;
  });
}
