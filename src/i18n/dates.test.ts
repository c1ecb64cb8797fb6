import {
  formatLocalizedDate,
  formatLocalizedDateTime,
  formatLocalizedTime,
  resolveCalendarLocale,
  resolveSupportedLanguageCode,
} from './dates';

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
  expect(formatLocalizedTime(moment, 'en', { timeZone: 'Asia/Tokyo' })).toMatch(/^12:04:05\sAM$/);
});

test('nothing that a server sends makes a date fail', () => {
  expect(formatLocalizedDateTime('soon', 'en')).toBe('–');
  expect(formatLocalizedDate(Number.NaN, 'fr')).toBe('–');
  expect(formatLocalizedDate(moment, 'en', { ...expiry, timeZone: 'Mars/Base' })).toMatch(/2026$/);
});
