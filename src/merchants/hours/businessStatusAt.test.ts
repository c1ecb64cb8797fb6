import { businessStatusAt } from './businessStatusAt';

const EVERY_DAY = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];

/** "mon 09:00-17:00, fri 22:00-02:00" as the server lists it; "daily" is every day of the week. */
const hours = (text: string) =>
  text.split(', ').flatMap((part) => {
    const [days, open, close] = part.split(/[ -]/) as [string, string, string];
    return (days === 'daily' ? EVERY_DAY : [days]).map((day) => ({ day, open, close }));
  });

/** The status as one text: "until 02:00", "always", "mon +7 09:00", "closed", "unknown". */
function statusOf(opening: unknown, utc: string, zone: unknown = 'UTC') {
  const status = businessStatusAt(opening, new Date(utc), zone);
  if (!status) return 'unknown';
  if (status.open) return status.until ? `until ${status.until}` : 'always';
  const { nextOpen, nextOpenDay, nextOpenDayKey } = status;
  return nextOpen === null ? 'closed' : `${nextOpenDayKey} +${nextOpenDay} ${nextOpen}`;
}

// 2026-06-01 is a Monday.
test.each([
  ['fri 22:00-02:00', '2026-06-05T23:00Z', 'until 02:00'],
  ['fri 22:00-02:00', '2026-06-06T01:59Z', 'until 02:00'],
  ['fri 22:00-02:00', '2026-06-06T02:00Z', 'fri +6 22:00'],
  ['mon 09:00-12:00, mon 12:00-18:00', '2026-06-01T10:00Z', 'until 18:00'],
  ['mon 18:00-00:00, tue 00:00-03:00', '2026-06-01T20:00Z', 'until 03:00'],
  ['daily 00:00-12:00, daily 12:00-00:00', '2026-06-01T23:59Z', 'always'],
  ['mon 00:00-12:00, mon 12:00-00:00, tue 00:00-23:00', '2026-06-01T00:00Z', 'until 23:00'],
  ['daily 00:00-23:59', '2026-06-01T23:58Z', 'until 23:59'],
  ['daily 00:00-23:59', '2026-06-01T23:59Z', 'tue +1 00:00'],
  ['daily 00:00-24:00', '2026-06-01T12:00Z', 'closed'],
  ['daily 00:00-00:00', '2026-06-01T12:00Z', 'closed'],
  ['mon 14:00-17:00, mon 09:00-12:00', '2026-06-01T08:00Z', 'mon +0 09:00'],
  ['mon 09:00-17:00', '2026-06-01T17:00Z', 'mon +7 09:00'],
  ['mon 09:00-17:00', '2026-06-02T08:00Z', 'mon +6 09:00'],
])('%s: at %s it says "%s"', (opening, utc, expected) => {
  expect(statusOf(hours(opening), utc)).toBe(expected);
});

test.each([
  // One moment, three places: Monday morning, Monday evening, Tuesday.
  ['mon 09:00-17:00', '2026-06-01T16:30Z', 'America/New_York', 'until 17:00'],
  ['mon 09:00-17:00', '2026-06-01T16:30Z', 'Europe/Berlin', 'mon +7 09:00'],
  ['mon 09:00-17:00', '2026-06-01T16:30Z', 'Asia/Shanghai', 'mon +6 09:00'],
  ['daily 00:00-01:00', '2026-06-01T16:00Z', 'Asia/Shanghai', 'until 01:00'], // midnight isn't 24:00
  ['daily 05:45-06:00', '2026-06-01T00:00Z', 'Asia/Kathmandu', 'until 06:00'],
  // New York: at 2:00 of March 8 clocks go on to 3:00, at 2:00 of November 1 back to 1:00.
  ['sun 01:00-02:30', '2026-03-08T06:59Z', 'America/New_York', 'until 02:30'],
  ['sun 01:00-02:30', '2026-03-08T07:00Z', 'America/New_York', 'sun +7 01:00'],
  ['sun 03:00-10:00', '2026-03-08T07:00Z', 'America/New_York', 'until 10:00'],
  ['sun 01:00-01:45', '2026-11-01T05:50Z', 'America/New_York', 'sun +7 01:00'],
  ['sun 01:00-01:45', '2026-11-01T06:10Z', 'America/New_York', 'until 01:45'], // 1:10 once more
])('%s: at %s in %s it says "%s"', (opening, utc, zone, expected) => {
  expect(statusOf(hours(opening), utc, zone)).toBe(expected);
});

const mondayMorning = '2026-06-01T10:00Z';
const nineToFive = { open: '09:00', close: '17:00' };

test.each([
  ['days by name', { Monday: [nineToFive] }, 'UTC', 'until 17:00'],
  ['blanks and capitals', [{ day: ' MON ', ...nineToFive }], 'ＵＴＣ', 'until 17:00'],
  ['other short forms', [{ day: 'Mon.', ...nineToFive }], 'UTC', 'unknown'],
  ['a closed day', { mon: [{ ...nineToFive, closed: 'yes' }] }, 'UTC', 'closed'],
  ['broken entries', { mon: [null, 7, { open: '9:00', close: '17:00' }] }, 'UTC', 'closed'],
  ['a broken list', [null, 7, { day: 5 }], 'UTC', 'unknown'],
  ['no hours', {}, 'UTC', 'unknown'],
  ['a text', '09:00-17:00', 'UTC', 'unknown'],
  ['a zone without an area', { mon: [nineToFive] }, 'GMT', 'unknown'],
  ['a zone that nobody knows', { mon: [nineToFive] }, 'Mars/Base', 'unknown'],
  ['no zone', { mon: [nineToFive] }, null, 'unknown'],
])('reads %s', (_case, opening, zone, expected) => {
  expect(statusOf(opening, mondayMorning, zone)).toBe(expected);
});
