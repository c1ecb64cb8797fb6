/*
 * Shows one notice by the id in the route, and marks it read once it is there. An error from
 * loading or from marking can mean an end, which takes the place of the notice with a message and
 * a way to start over; other failures of loading are left to LoadedPage. The frame drops its
 * children while another page covers this one, so the notice is loaded again on the way back.
 */
import { useEffect } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { useFinancialAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { answered } from '@/services/api/answered';
import { getVuskNotice, markVuskNoticesRead } from '@/services/api/notices';
import type { VuskNotice } from '@/services/api/types';
import { walletNoticeAmount, walletNoticeDate, walletNoticeTitle } from '@/services/notices';
import { AppText } from '@/ui/AppText';
import { LoadedPage } from '@/ui/LoadedPage';
import { themedStyles } from '@/ui/theme';

import { MerchantNoticesPage } from './MerchantNoticesPage';
import { noticesEndAfter } from './noticesEnd';
import { NoticesEndView } from './NoticesEndView';
import { tokenNameOf } from './tokenNameOf';

/**
 * A route without an id gives an empty string, for which the screen shows the 'revoked' end
 * instead of asking the server. The key builds the screen anew for another id, so no error of the
 * former notice stays behind.
 */
export function WalletNoticeDetailRoute() {
  const { id = '' } = useTextParameters<'/wallet-notice-detail'>();
  return <WalletNoticeDetailScreen key={id} id={id} />;
}

/** One notice of the merchants' platform. */
export const WalletNoticeDetailScreen = ({ id }: { id: string }) => (
  <MerchantNoticesPage>
    {id ? <Notice id={id} /> : <NoticesEndView end="revoked" onRetry={goBack} />}
  </MerchantNoticesPage>
);

function Notice({ id }: { id: string }) {
  const { t } = useTranslation();
  const notice = useLoaded((session) => answered(getVuskNotice(id, session)), [id], {
    isFinancial: true,
  });
  const { run, error, forgetError } = useFinancialAction();
  // True only once the notice is loaded. Marking doesn't change the loaded data, so this stays
  // true afterwards; the effect doesn't repeat because its dependencies stay the same, which needs
  // a run that is stable between renders.
  const isUnread = notice.phase === 'ready' && !notice.data.readAt;
  useEffect(() => {
    // Without an answer it stays unread until it is opened again.
    if (isUnread) void run(({ owner }) => accepted(markVuskNoticesRead([id], owner)));
  }, [isUnread, id, run]);

  // The error of marking goes first. While loading hasn't failed, the second call gets false and
  // has to find no end in it.
  const end = noticesEndAfter(error) ?? noticesEndAfter(notice.phase === 'failed' && notice.error);
  if (end) {
    // The error of marking must be forgotten too: it would keep the end on the screen even after a
    // refresh that went well.
    const startOver = () => {
      forgetError();
      void notice.refresh();
    };
    return <NoticesEndView end={end} onRetry={startOver} />;
  }
  return (
    <LoadedPage loaded={notice} failedMessage={t('walletNotices.loadError')}>
      {(shown) => <NoticeCard notice={shown} />}
    </LoadedPage>
  );
}

function NoticeCard({ notice }: { notice: VuskNotice }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const amount = walletNoticeAmount(notice);
  // Pairs of label and value; one without a value, such as the hash when there is no transaction,
  // is left out below. The address stands under the wallet's name without a label and takes
  // 'address' as its key, so a second fact without a label would clash with it.
  const facts = [
    [t('walletNotices.wallet'), notice.walletLabel],
    [undefined, notice.walletAddress],
    [t('walletNotices.occurredAt'), walletNoticeDate(notice.occurredAt, i18n.language)],
    [t('walletNotices.receivedAt'), walletNoticeDate(notice.createdAt, i18n.language)],
    [t('walletNotices.transaction'), notice.transaction?.txHash],
  ];
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <View testID="wallet-notice-detail" style={styles.card}>
        <AppText role="heading" preset="title3">
          {walletNoticeTitle(notice, t)}
        </AppText>
        <AppText>{tokenNameOf(notice)}</AppText>
        {amount && (
          <AppText testID="wallet-notice-amount" preset="title1">
            {`${amount} ${notice.tokenSymbol}`}
          </AppText>
        )}
        <AppText preset="headline">{notice.merchantName}</AppText>
        {facts.map(
          ([label, value]) =>
            value && (
              <AppText key={label ?? 'address'} selectable preset="subhead" style={styles.fact}>
                {label ? labelled(label, value) : value}
              </AppText>
            ),
        )}
        <AppText preset="footnote" style={styles.footnote}>
          {t('walletNotices.readOnly')}
        </AppText>
      </View>
    </ScrollView>
  );
}

/**
 * Addresses and hashes have no spaces to break at, so they may break anywhere instead of running
 * out of the card.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  content: { padding: spacing.lg },
  card: { ...card, gap: spacing.md, padding: spacing.xl },
  fact: { color: colors.textMuted, overflowWrap: 'anywhere' },
  footnote: { color: colors.textTertiary },
}));
