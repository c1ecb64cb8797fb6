/** The days in the order of a page that lists them; each has a text, `issuer.day_mon` and so on. */
export const LISTED_DAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

export const isListedDay = (day: string) => LISTED_DAYS.some((listed) => listed === day);

/** A time of the 24-hour clock. There is no 24:00. */
export const validTime = (time: unknown): time is string =>
  typeof time === 'string' && /^(?:[01][0-9]|2[0-3]):[0-5][0-9]$/.test(time);

export type ValidEntry = { open: string; close: string; closed?: unknown };

/** Whether an entry names both its times. It may still say that the day is closed. */
export function validEntry(entry: unknown, day: string): entry is ValidEntry {
  if (typeof entry !== 'object' || entry === null) return false;
  const { open, close } = entry as Partial<ValidEntry>;
  return isListedDay(day) && validTime(open) && validTime(close);
}

export const hhmm = (minuteOfDay: number) =>
  [Math.floor(minuteOfDay / 60), minuteOfDay % 60]
    .map((part) => String(part).padStart(2, '0'))
    .join(':');
