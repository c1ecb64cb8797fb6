import { hhmm, validTime } from './businessHourEntry';
import { merchantLocalNow } from './merchantLocalNow';
import { readWeek, WEEKDAYS } from './readWeek';

export type BusinessStatus =
  /** Without `until` it is open day and night. */
  | { open: true; until?: string }
  /** `nextOpenDay` counts from today; 7 is the same weekday next week. */
  | {
      open: false;
      nextOpen: string;
      nextOpenDay: number;
      nextOpenDayKey: (typeof WEEKDAYS)[number];
    }
  | { open: false; nextOpen: null; nextOpenDay: null; nextOpenDayKey: null };

const DAY = 1440;
const WEEK = 7 * DAY;

/** Minutes of the day. What closes before it opens closes on the next day. */
type Range = { open: number; close: number; closesAt: string };

/** Minutes from the midnight at which today began, up to but not including `end`. */
type Interval = { start: number; end: number; closesAt: string };

/**
 * Whether a merchant is open, by the clock in their shop. Null when that clock or the hours are
 * unknown. `hours` is what the server sent, whatever that is.
 */
export function businessStatusAt(
  hours: unknown,
  now: Date,
  timeZone: unknown,
): BusinessStatus | null {
  const clock = merchantLocalNow(now, timeZone);
  const week = clock && readWeek(hours)?.map(dayRanges);
  if (!week) return null;
  const { day: today, minute } = clock;

  const closing = closingOf(intervalsAround(week, today), minute);
  if (closing) {
    return closing.end >= minute + WEEK ? { open: true } : { open: true, until: closing.closesAt };
  }
  for (let ahead = 0; ahead <= 7; ahead += 1) {
    const day = (today + ahead) % 7;
    const openings = week[day]!.map(({ open }) => open).filter((open) => ahead || open > minute);
    if (openings.length === 0) continue;
    const nextOpen = hhmm(Math.min(...openings));
    return { open: false, nextOpen, nextOpenDay: ahead, nextOpenDayKey: WEEKDAYS[day]! };
  }
  return { open: false, nextOpen: null, nextOpenDay: null, nextOpenDayKey: null };
}

function dayRanges(entries: readonly unknown[]): Range[] {
  return entries.flatMap((entry) => {
    const { open, close, closed } = (entry ?? {}) as Record<string, unknown>;
    if (closed || !validTime(open) || !validTime(close) || open === close) return [];
    return { open: minuteOf(open), close: minuteOf(close), closesAt: close };
  });
}

const minuteOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

/** From yesterday, whose last hours may reach into today, to the same weekday next week. */
const intervalsAround = (week: readonly Range[][], today: number): Interval[] =>
  [-1, 0, 1, 2, 3, 4, 5, 6, 7].flatMap((ahead) =>
    week[(today + ahead + 7) % 7]!.map(({ open, close, closesAt }) => ({
      start: ahead * DAY + open,
      end: ahead * DAY + close + (close < open ? DAY : 0),
      closesAt,
    })),
  );

/** The interval in which the doors close: opening hours that touch or overlap are one opening. */
function closingOf(intervals: readonly Interval[], minute: number): Interval | undefined {
  let current = intervals.find(({ start, end }) => start <= minute && minute < end);
  while (current) {
    const { end } = current;
    const next = intervals.find((interval) => interval.start <= end && interval.end > end);
    if (!next) break;
    current = next;
  }
  return current;
}
