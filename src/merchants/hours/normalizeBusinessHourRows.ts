/*
 * Reduces both forms to one flat list of rows with an upper-case day, and drops each entry whose
 * day or times cannot be read.
 */
import type { OpeningHour } from '@/services/api/types';

const DAYS = /^(?:MON|TUE|WED|THU|FRI|SAT|SUN|(?:MON|TUES|WEDNES|THURS|FRI|SATUR|SUN)DAY)$/;

/** Opening hours as one list, whichever of its two forms the server chose. Times are taken as they are. */
export function normalizeBusinessHourRows(hours: unknown): OpeningHour[] {
  if (typeof hours !== 'object' || hours === null) return [];
  // The day from the key is spread last, so it wins over one inside the entry; what is no object
  // turns into false and is filtered out below.
  const entries: unknown[] = Array.isArray(hours)
    ? hours
    : Object.entries(hours).flatMap(([day, ofDay]) =>
        Array.isArray(ofDay) ? ofDay.map((entry) => isObject(entry) && { ...entry, day }) : [],
      );
  return entries.filter(isObject).flatMap(({ day: name, open, close, closed }) => {
    const day = typeof name === 'string' ? name.toUpperCase() : '';
    if (!DAYS.test(day)) return [];
    // Tested before the times, so a closed day needs none.
    if (closed === true) return { day, open: '', close: '', closed };
    if (typeof open !== 'string' || typeof close !== 'string') return [];
    return { day, open, close, closed: false };
  });
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
