import { foreground } from './foreground';

// Enough of them to have left the engine's memory before they come again.
const FIRST_YEAR = 1971;
const YEARS = 37;

const offsetIn = (year: number, month: number) => new Date(year, month).getTimezoneOffset();

/** In winter and in summer: the clocks of two zones may differ in one of them only. */
function readZone() {
  const year = new Date().getFullYear();
  return `${offsetIn(year, 0)} ${offsetIn(year, 6)}`;
}

/**
 * The phone's engine keeps the time zone that it began with. It looks again only when asked about a time that
 * it doesn't remember, so each return to the app asks about another one. `onChange` hears when somebody comes
 * back in another zone.
 */
export function followTimeZone(onChange: () => void) {
  let returns = 0;
  let zone = readZone();
  return foreground.subscribe((isForeground) => {
    if (!isForeground) return;
    offsetIn(FIRST_YEAR + (returns % YEARS), Math.floor(returns / YEARS) % 12);
    returns += 1;
    const former = zone;
    zone = readZone();
    if (zone !== former) onChange();
  });
}
