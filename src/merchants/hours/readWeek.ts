export const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
const FULL_NAMES = [
  'sunday',
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
] as const;

/** -1 for what names no day. */
function weekdayOf(name: string): number {
  const wanted = name.trim().toLowerCase();
  return WEEKDAYS.findIndex((day, index) => wanted === day || wanted === FULL_NAMES[index]);
}

/**
 * The entries of each weekday, Sunday first, from either form in which the server sends them: a list
 * whose entries name their day, or a list for each day. Null when no day has an entry.
 */
export function readWeek(hours: unknown): unknown[][] | null {
  if (typeof hours !== 'object' || hours === null) return null;
  const week: unknown[][] = WEEKDAYS.map(() => []);
  const file = (day: unknown, entries: unknown[]) => {
    if (typeof day === 'string') week[weekdayOf(day)]?.push(...entries);
  };
  if (Array.isArray(hours)) {
    for (const entry of hours) if (entry) file((entry as { day?: unknown }).day, [entry]);
  } else {
    for (const [day, entries] of Object.entries(hours)) {
      if (Array.isArray(entries)) file(day, entries);
    }
  }
  return week.some((entries) => entries.length > 0) ? week : null;
}
