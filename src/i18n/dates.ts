import type { LanguageCode, Translate } from '.';

type CalendarLocale = 'zh-TW' | 'es-ES' | 'fr-FR' | 'zh-CN' | 'en-US';

const TRADITIONAL = /^zh-(tw|hk|hant)/i;

export function resolveCalendarLocale(language: string | undefined): CalendarLocale {
  const locale = language ?? '';
  if (TRADITIONAL.test(locale)) return 'zh-TW';
  if (locale.startsWith('es')) return 'es-ES';
  if (locale.startsWith('fr')) return 'fr-FR';
  return locale.startsWith('zh') ? 'zh-CN' : 'en-US';
}

export function resolveSupportedLanguageCode(localeTag: string | undefined): LanguageCode {
  const tag = (localeTag ?? '').toLowerCase();
  if (TRADITIONAL.test(tag)) return 'zh-TW';
  return (['es', 'zh', 'fr'] as const).find((code) => tag.startsWith(code)) ?? 'en';
}

/** Shown for a time that can't be read. */
const NO_TIME = '–';

// Android's calendars know Chinese by its script; asked for a country alone, it answers in its own language.
const scripts: Partial<Record<CalendarLocale, string>> = {
  'zh-CN': 'zh-Hans-CN',
  'zh-TW': 'zh-Hant-TW',
};

// Making a formatter costs far more than using one, and long lists format a date in every row.
const formatters = new Map<string, Intl.DateTimeFormat | null>();

/** Null for a time zone that this device doesn't know. */
function formatterFor(locale: CalendarLocale, options: Intl.DateTimeFormatOptions) {
  const key = `${locale} ${JSON.stringify(options)}`;
  const known = formatters.get(key);
  if (known !== undefined) return known;
  const made = makeFormatter(scripts[locale] ?? locale, options);
  formatters.set(key, made);
  return made;
}

function makeFormatter(locale: string, options: Intl.DateTimeFormatOptions) {
  try {
    return new Intl.DateTimeFormat(locale, options);
  } catch {
    return null;
  }
}

/** Times of any other zone are written as this device's clock shows them. */
export const isKnownTimeZone = (timeZone: string) => formatterFor('en-US', { timeZone }) !== null;

function format(
  time: number | string,
  language: string | undefined,
  options: Intl.DateTimeFormatOptions,
): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return NO_TIME;
  const locale = resolveCalendarLocale(language);
  const inItsZone = options.timeZone ? formatterFor(locale, options) : null;
  if (inItsZone) return inItsZone.format(date);
  // A formatter stays in the zone of its making, and people travel: so it writes the phone's clock as UTC.
  const clockTime = date.getTime() - date.getTimezoneOffset() * 60_000;
  return formatterFor(locale, { ...options, timeZone: 'UTC' })!.format(clockTime);
}

const day = { year: 'numeric', month: 'numeric', day: 'numeric' } as const;
const clock = { hour: 'numeric', minute: 'numeric', second: 'numeric' } as const;

const names = (options: Intl.DateTimeFormatOptions, fields: readonly string[]) =>
  fields.some((field) => field in options);

/** Date and time in the language's usual form. A number is milliseconds, a text an ISO time. */
export const formatLocalizedDateTime = (time: number | string, language: string | undefined) =>
  format(time, language, { ...day, ...clock });

export function formatLocalizedDate(
  time: number | string,
  language: string | undefined,
  options: Intl.DateTimeFormatOptions = {},
): string {
  const chosen = names(options, ['year', 'month', 'day', 'weekday', 'dateStyle']);
  return format(time, language, chosen ? options : { ...day, ...options });
}

/** A day in figures of one length: "06/01/2026". */
export const formatFullDate = (time: number | string, language: string | undefined) =>
  format(time, language, { year: 'numeric', month: '2-digit', day: '2-digit' });

export function formatLocalizedTime(
  time: number | string,
  language: string | undefined,
  options: Intl.DateTimeFormatOptions = {},
): string {
  const chosen = names(options, ['hour', 'minute', 'second', 'timeStyle']);
  return format(time, language, chosen ? options : { ...clock, ...options });
}

/** Midnight of the day that holds the time, or of a day before it. */
function startOfDay(time: number, daysBefore = 0): number {
  const date = new Date(time);
  // Not by hours: the day on which clocks change has 23 or 25 of them.
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() - daysBefore).getTime();
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "09:05" by this device's clock. By hand: the phone's engine leaves the first zero out. */
export const formatClock = (date: Date) =>
  `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

/** A moment as lists show it: the clock for today, then "Yesterday", a weekday, a date. */
export function formatConversationTime(
  timestamp: number,
  now: number,
  language: string,
  t: Translate,
): string {
  const date = new Date(timestamp);
  if (Number.isNaN(date.getTime())) return NO_TIME;
  if (timestamp >= startOfDay(now)) return formatClock(date);
  if (timestamp >= startOfDay(now, 1)) return t('chatx.yesterday');
  if (timestamp > startOfDay(now, 7)) return t(`chatx.weekday.${WEEKDAYS[date.getDay()]!}`);

  const isThisYear = date.getFullYear() === new Date(now).getFullYear();
  const [year, month, dayOfMonth] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  if (language.startsWith('zh')) {
    return isThisYear
      ? `${month}月${dayOfMonth}日`
      : `${year}-${twoDigits(month)}-${twoDigits(dayOfMonth)}`;
  }
  const monthAndDay = `${format(timestamp, language, { month: 'short' })} ${dayOfMonth}`;
  return isThisYear ? monthAndDay : `${monthAndDay}, ${year}`;
}

/** The day that stands over the first message of each day in a chat room. */
export function formatChatDayLabel(
  timestamp: number,
  now: number,
  language: string,
  t: Translate,
): string {
  const itsDay = startOfDay(timestamp);
  if (itsDay === startOfDay(now)) return t('messages.today');
  if (itsDay === startOfDay(now, 1)) return t('messages.yesterday');
  const isThisYear = new Date(timestamp).getFullYear() === new Date(now).getFullYear();
  return format(timestamp, language, {
    ...(!isThisYear && { year: 'numeric' }),
    month: '2-digit',
    day: '2-digit',
  });
}
