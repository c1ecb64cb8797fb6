/*
 * Fixes what dates and times look like in each language, and that bad input still gives a text.
 * Cases about an instant start from a UTC moment, while those about today and yesterday build
 * local dates, so their midnights are those of the machine that runs them.
 */
import { t } from '.';
import {
  formatChatDayLabel,
  formatConversationTime,
  formatLocalizedDate,
  formatLocalizedDateTime,
  formatLocalizedTime,
  resolveCalendarLocale,
  resolveSupportedLanguageCode,
} from './dates';

// The script in `zh-Hant-HK` leads to the traditional forms, while `zh-SG` gets the simplified
// ones. A language without texts, or none at all, falls to English.
test.each([
  ['zh-TW', 'zh-TW', 'zh-TW'],
  ['zh-Hant-HK', 'zh-TW', 'zh-TW'],
  ['zh-SG', 'zh-CN', 'zh'],
  ['es-MX', 'es-ES', 'es'],
  ['fr', 'fr-FR', 'fr'],
  ['de', 'en-US', 'en'],
  [undefined, 'en-US', 'en'],
])('%s uses the calendar of %s and the texts of %s', (language, locale, code) => {
  expect(resolveCalendarLocale(language)).toBe(locale);
  expect(resolveSupportedLanguageCode(language)).toBe(code);
});

/**
 * Months count from 0, so this is 2 January 2026, 15:04:05 UTC.
 */
const moment = Date.UTC(2026, 0, 2, 15, 4, 5);
const expiry = { year: 'numeric', month: '2-digit', day: '2-digit', timeZone: 'UTC' } as const;

test.each([
  ['en', '01/02/2026'],
  ['fr', '02/01/2026'],
  ['zh', '2026/01/02'],
])('an expiry date in %s reads %s', (language, shown) => {
  expect(formatLocalizedDate(moment, language, expiry)).toBe(shown);
});

test('a time zone alone keeps the usual form', () => {
  expect(formatLocalizedDate(moment, 'en', { timeZone: 'Asia/Tokyo' })).toBe('1/3/2026');
  // Tokyo is nine hours ahead, which makes it 00:04:05 on 3 January. `\s` also accepts the narrow
  // no-break space that some ICU data puts before AM.
  expect(formatLocalizedTime(moment, 'en', { timeZone: 'Asia/Tokyo' })).toMatch(/^12:04:05\sAM$/);
});

test('times follow the phone on its journeys', () => {
  const offset = jest.spyOn(Date.prototype, 'getTimezoneOffset');
  // The offset is UTC minus local time in minutes: -60 means one hour ahead, and -540 nine.
  offset.mockReturnValue(-60);
  expect(formatLocalizedTime(moment, 'fr')).toBe('16:04:05');
  offset.mockReturnValue(-540);
  expect(formatLocalizedTime(moment, 'fr')).toBe('00:04:05');
  offset.mockRestore();
});

test('nothing that a server sends makes a date fail', () => {
  expect(formatLocalizedDateTime('soon', 'en')).toBe('–');
  expect(formatLocalizedDate(Number.NaN, 'fr')).toBe('–');
  // `Intl` throws a RangeError for an unknown zone. Only the year is checked, since the day may
  // depend on the zone used instead.
  expect(formatLocalizedDate(moment, 'en', { ...expiry, timeZone: 'Mars/Base' })).toMatch(/2026$/);
});

const thursday = new Date(2026, 2, 12, 15, 30).getTime();

// The weekday reaches back past seven full days: 5 March at 10:00 is still `Thu.`, but its
// midnight gets a date. A time later than now shows the clock, even on the next day.
test.each([
  ['today', new Date(2026, 2, 12, 9, 5), 'en', '09:05'],
  ['a clock that runs ahead', new Date(2026, 2, 13, 18, 30), 'en', '18:30'],
  ['the first moment of yesterday', new Date(2026, 2, 11), 'en', 'Yesterday'],
  ['the last moment before it', new Date(2026, 2, 10, 23, 59), 'en', 'Tue.'],
  ['the same weekday a week ago', new Date(2026, 2, 5, 10), 'en', 'Thu.'],
  ['its midnight', new Date(2026, 2, 5), 'en', 'Mar 5'],
  ['its midnight', new Date(2026, 2, 5), 'fr', 'mars 5'],
  ['its midnight', new Date(2026, 2, 5), 'zh-TW', '3月5日'],
  ['another year', new Date(2025, 11, 20), 'en', 'Dec 20, 2025'],
  ['another year', new Date(2023, 2, 5), 'zh', '2023-03-05'],
  ['nothing', new Date('soon'), 'en', '–'],
])('a list shows %s (%s, %s) as %s', (_, date, language, shown) => {
  expect(formatConversationTime(date.getTime(), thursday, language, t)).toBe(shown);
});

// Unlike the list, a heading gives tomorrow a date, and the year appears only when it differs from
// the current one.
test.each([
  [new Date(2026, 2, 12), 'en', 'Today'],
  [new Date(2026, 2, 11, 23, 59), 'en', 'Yesterday'],
  [new Date(2026, 2, 13), 'en', '03/13'],
  [new Date(2025, 11, 20), 'en', '12/20/2025'],
  [new Date(2025, 11, 20), 'zh', '2025/12/20'],
])('a chat room heads the messages of %s (%s) with %s', (date, language, shown) => {
  expect(formatChatDayLabel(date.getTime(), thursday, language, t)).toBe(shown);
});
