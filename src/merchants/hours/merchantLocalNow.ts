import { WEEKDAYS } from './readWeek';

const ZONE = /^(?:UTC|[A-Za-z][A-Za-z0-9_+-]*(?:\/[A-Za-z0-9_+-]+)+)$/;
const MAX_ZONE_LENGTH = 100;

/**
 * What a clock in the merchant's shop shows: the weekday, counted from Sunday, and the minute of that
 * day. Null when the time zone is unknown.
 */
export function merchantLocalNow(now: Date, timeZone: unknown) {
  if (Number.isNaN(now.getTime()) || typeof timeZone !== 'string') return null;
  const zone = timeZone.normalize('NFKC').trim();
  if (zone.length > MAX_ZONE_LENGTH || !ZONE.test(zone)) return null;

  const parts = readParts(now, zone);
  const partOf = (type: string) => parts.find((part) => part.type === type)?.value ?? '';
  const day = WEEKDAYS.findIndex((weekday) => weekday === partOf('weekday').toLowerCase());
  const [hour, minute] = [partOf('hour'), partOf('minute')].map((text) =>
    /^[0-9]{1,2}$/.test(text) ? Number(text) : NaN,
  ) as [number, number];
  return day >= 0 && hour < 24 && minute < 60 ? { day, minute: hour * 60 + minute } : null;
}

function readParts(now: Date, timeZone: string): Intl.DateTimeFormatPart[] {
  try {
    return new Intl.DateTimeFormat('en-US', {
      timeZone,
      weekday: 'short',
      hour: '2-digit',
      minute: '2-digit',
      hourCycle: 'h23', // with `hour12: false` midnight can come out as 24
    }).formatToParts(now);
  } catch {
    return []; // this device doesn't know the zone
  }
}
