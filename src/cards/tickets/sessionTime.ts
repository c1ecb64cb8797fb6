import { formatLocalizedDate } from '@/i18n/dates';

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

export function sessionSpan(session: Times, language: string) {
  const [start, end] = [session.startsAt, session.endsAt].map((time) =>
    sessionTime(time, session, language),
  );
  return `${start} – ${end} · ${session.timeZone}`;
}
