/*
 * Loads a wallet notice by its id and draws it as a card. The loader passes the session to
 * `readOwnNotice`, and the bubble then follows the phase of the load: a spinner, an error with a
 * retry, the card, or a line saying that the notice is unavailable. A refusal by the server and a
 * notice of another wallet end in that same line.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus } from '@/services/api/apiError';
import { getPersonalWalletNotice } from '@/services/api/notices';
import type { PersonalWalletNotice } from '@/services/api/types';
import {
  walletNoticeAmount,
  walletNoticeDate,
  walletNoticeDateOnly,
  walletNoticeTitle,
} from '@/services/notices';
import type { FinancialSession } from '@/session';
import { AppText } from '@/ui/AppText';
import { TextButton } from '@/ui/Button';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

/** The notice if it is about the wallet of this very session; else null. */
async function readOwnNotice(
  noticeId: string,
  session: FinancialSession,
): Promise<PersonalWalletNotice | null> {
  const notice = await accepted(getPersonalWalletNotice(noticeId, session));
  // The answer is checked although the request already carried the id and the session: id, context
  // and wallet must all match. A missing notice fails the first comparison, so the later fields
  // aren't read from null. Addresses are compared in lower case because the same one can be
  // written in either.
  const isOwn =
    notice?.id === noticeId &&
    notice.contextId === 'personal' &&
    notice.walletAddress.toLowerCase() === session.walletAddress.toLowerCase();
  return isOwn ? notice : null;
}

/**
 * These get no retry button. An error without a status counts as 0, which is no refusal: a 404
 * ends as unavailable, a 500 or an error with no status can be tried again.
 */
const isRefusal = (error: unknown) => [401, 403, 404].includes(getApiErrorStatus(error) ?? 0);

/** What happened to the wallet, as the app server tells it: the bot's message only names the notice. */
export function PersonalWalletNoticeBubble({ noticeId }: { noticeId: string }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The notice is wrapped in an object, so a null one still arrives as loaded data and is told
  // apart from a failure.
  const loaded = useLoaded(
    async (session) => ({ notice: await readOwnNotice(noticeId, session) }),
    [noticeId],
    { isFinancial: true },
  );

  if (loaded.phase === 'loading') {
    return (
      <View style={[styles.card, styles.waiting]}>
        <Spinner testID="personal-wallet-notice-loading" color={colors.accent} />
      </View>
    );
  }
  // Refusals are let through here on purpose of the condition and reach the last return.
  if (loaded.phase === 'failed' && !isRefusal(loaded.error)) {
    return (
      <View style={styles.card}>
        <AppText style={styles.muted}>{t('walletNotices.loadError')}</AppText>
        <TextButton
          testID="personal-wallet-notice-retry"
          label={t('walletNotices.retry')}
          fullWidth={false}
          onPress={loaded.refresh}
          style={styles.retry}
        />
      </View>
    );
  }
  // Being ready isn't enough: `readOwnNotice` may have turned the notice down, and then the words
  // below are shown.
  if (loaded.phase === 'ready' && loaded.data.notice) {
    return <NoticeCard notice={loaded.data.notice} />;
  }
  return (
    <View style={styles.card}>
      <AppText style={styles.muted}>{t('walletNotices.unavailable')}</AppText>
    </View>
  );
}

/**
 * Amount, date and expiry are worked out first, since a null one drops its whole line instead of
 * leaving a gap.
 */
function NoticeCard({ notice }: { notice: PersonalWalletNotice }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { kind, tokenName, tokenSymbol, tokenAddress, occurredAt, expiryEpochSeconds } = notice;
  const amount = walletNoticeAmount(notice);
  const date = walletNoticeDate(occurredAt, i18n.language);
  // The server's time is in seconds, the formatter gets milliseconds: 86400 becomes 86400000. A
  // missing or zero expiry gives no line, nor does any other kind of notice.
  const expiry =
    kind === 'TOKEN_EXPIRED' && expiryEpochSeconds
      ? walletNoticeDateOnly(expiryEpochSeconds * 1000, i18n.language)
      : null;
  // The second line takes the first of name, symbol and address that isn't empty, so a token
  // without a name can still be told.
  return (
    <View testID="personal-wallet-notice-card" style={styles.card}>
      <AppText preset="headline">{walletNoticeTitle(notice, t)}</AppText>
      <AppText preset="subhead" style={styles.muted}>
        {tokenName || tokenSymbol || tokenAddress}
      </AppText>
      {amount !== null && (
        <AppText testID="personal-wallet-notice-amount" preset="title3" style={styles.amount}>
          {`${amount} ${tokenSymbol}`}
        </AppText>
      )}
      {date !== null && (
        <AppText preset="caption" style={styles.muted}>
          {date}
        </AppText>
      )}
      {expiry !== null && (
        <AppText preset="caption" style={styles.muted}>
          {labelled(t('walletNotices.tokenExpired'), expiry)}
        </AppText>
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  card: {
    maxWidth: 280,
    minWidth: 200,
    gap: spacing.xs,
    padding: spacing.lg,
    borderRadius: radius.xl,
    borderBottomLeftRadius: radius.xs,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  // About as high as the card that comes, so that the list hardly moves.
  waiting: { minHeight: 124, justifyContent: 'center' },
  muted: { color: colors.textMuted },
  amount: { fontWeight: '700' },
  retry: { minHeight: 48, minWidth: 48, alignSelf: 'flex-start', paddingHorizontal: 0 },
}));
