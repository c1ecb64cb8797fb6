import { formatLocalizedDate, isKnownTimeZone } from '@/i18n/dates';

const FORMAT = {
  year: 'numeric',
  month: 'short',
  day: 'numeric',
  hour: 'numeric',
  minute: '2-digit',
} as const;

type Times = { startsAt: string; endsAt: string; timeZone: string };

/** A time where the event takes place, wherever the person is. */
export const sessionTime = (
  time: string,
  { timeZone }: Pick<Times, 'timeZone'>,
  language: string,
) => formatLocalizedDate(time, language, { ...FORMAT, timeZone });

/** Names the zone after its times, unless this device has to show its own clock in place of them. */
export const withZone = (times: string, { timeZone }: Pick<Times, 'timeZone'>) =>
  isKnownTimeZone(timeZone) ? `${times} · ${timeZone}` : times;

export function sessionSpan(session: Times, language: string) {
  const [start, end] = [session.startsAt, session.endsAt].map((time) =>
    sessionTime(time, session, language),
  );
  return withZone(`${start} – ${end}`, session);
}
