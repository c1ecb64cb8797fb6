/*
 * Turns the facts of a wallet notice into what a screen shows: a title, a signed amount and a
 * localized time. The functions keep no state, and each takes just the fields it needs. An action
 * without a title of its own gets the general one, while an unusable amount or time gives null.
 */
import type { TextKey, Translate } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDate, formatLocalizedDateTime } from '@/i18n/dates';
import type { BusinessAction, Cents } from '@/services/api/types';

/**
 * The Record type makes the compiler ask for a title as soon as BusinessAction gains a member.
 */
const actionTitles: Record<BusinessAction, TextKey> = {
  ISSUANCE: 'walletNotices.actions.issuance',
  RECHARGE: 'walletNotices.actions.recharge',
  DISTRIBUTION: 'walletNotices.actions.distribution',
  TRANSFER: 'walletNotices.actions.transfer',
  REDEMPTION: 'walletNotices.actions.redemption',
  REFUND: 'walletNotices.actions.refund',
  INTEREST_ACCRUAL: 'walletNotices.actions.interestAccrual',
};

type NoticeFacts = {
  kind: string;
  businessAction?: BusinessAction;
  amountCents?: Cents | null;
  direction?: 'IN' | 'OUT';
};

export function walletNoticeTitle(
  { kind, businessAction }: Pick<NoticeFacts, 'kind' | 'businessAction'>,
  translate: Translate,
): string {
  // Comes first because such a notice can carry an action too, whose title would hide the expiry.
  if (kind === 'TOKEN_EXPIRED') return translate('walletNotices.tokenExpired');
  // The server may know actions that this app doesn't.
  const isKnown = businessAction && Object.hasOwn(actionTitles, businessAction);
  return translate(isKnown ? actionTitles[businessAction] : 'walletNotices.activity');
}

/** The signed amount without its Token; null where a notice is about none. */
export function walletNoticeAmount({
  kind,
  amountCents,
  direction,
}: Omit<NoticeFacts, 'businessAction'>): string | null {
  // Only plain digits pass: '', '1.5' and '-5' give null, as does a missing amount. The sign comes
  // from the direction alone.
  if (kind !== 'ACTIVITY' || !/^[0-9]+$/.test(amountCents ?? '')) return null;
  // Without a direction the amount stands unsigned: '150' gives −1.5 for OUT, +1.5 for IN and 1.5
  // otherwise.
  const sign = direction === 'IN' ? '+' : direction === 'OUT' ? '−' : '';
  return sign + formatStoredCentsAmount(amountCents);
}

/** An ISO text, or milliseconds. */
type Time = string | number;

/**
 * An unreadable text makes an invalid Date, whose time is NaN; formatting one could throw.
 */
const isReadable = (time: Time) => !Number.isNaN(new Date(time).getTime());

/** Null for a time that can't be read. */
export const walletNoticeDate = (time: Time, language: string) =>
  isReadable(time) ? formatLocalizedDateTime(time, language) : null;

export const walletNoticeDateOnly = (time: Time, language: string) =>
  isReadable(time) ? formatLocalizedDate(time, language) : null;
