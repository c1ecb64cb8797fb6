import { isListedDay, type ValidEntry, validEntry } from '../hours/businessHourEntry';

type HoursByDay = ReadonlyMap<string, readonly ValidEntry[]>;

const dayKey = (name: unknown) => (typeof name === 'string' ? name.slice(0, 3).toLowerCase() : '');

/**
 * The hours that a page can list, under "mon" to "sun". `hours` is what the server sent: a list whose
 * entries name their day, or a list for each day.
 */
export function hoursByDay(hours: unknown): HoursByDay {
  const days = new Map<string, ValidEntry[]>();
  if (Array.isArray(hours)) {
    for (const entry of hours as unknown[]) {
      const day = dayKey((entry as { day?: unknown } | null)?.day);
      if (validEntry(entry, day)) days.set(day, [...(days.get(day) ?? []), entry]);
    }
  } else if (typeof hours === 'object' && hours !== null) {
    for (const [name, entries] of Object.entries(hours)) {
      const day = dayKey(name);
      if (!Array.isArray(entries) || !isListedDay(day)) continue;
      days.set(
        day,
        entries.filter((entry) => validEntry(entry, day)),
      );
    }
  }
  return days;
}

/** A day's hours in one line, "09:00-12:00, 14:00-18:00"; empty when the merchant is closed. */
export const hoursText = (entries: readonly ValidEntry[] = []): string =>
  entries
    .filter(({ open, close, closed }) => !closed && open !== close)
    .map(({ open, close }) => `${open}-${close}`)
    .join(', ');
