import { useEffect, useState, useSyncExternalStore } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { getVuskNotice, markVuskNoticesRead } from '@/services/api/notices';
import type { VuskNotice } from '@/services/api/types';
import { walletNoticeAmount, walletNoticeDate, walletNoticeTitle } from '@/services/notices';
import { useFinancialRuns } from '@/session';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { createOpenNotice } from './createOpenNotice';
import { MerchantNoticesPage } from './MerchantNoticesPage';
import { StateView } from './StateView';
import { tokenNameOf } from './tokenNameOf';

export function WalletNoticeDetailRoute() {
  const { id = '' } = useTextParameters<'/wallet-notice-detail'>();
  return <WalletNoticeDetailScreen key={id} id={id} />;
}

/** One notice of the merchants' platform. */
export const WalletNoticeDetailScreen = ({ id }: { id: string }) => (
  <MerchantNoticesPage>
    <Notice id={id} />
  </MerchantNoticesPage>
);

function Notice({ id }: { id: string }) {
  const runs = useFinancialRuns();
  const [open] = useState(() => createOpenNotice(runs, { getVuskNotice, markVuskNoticesRead }, id));
  useEffect(() => void open.load(), [open]);
  const state = useSyncExternalStore(open.subscribe, open.getSnapshot);
  if (state.phase === 'ready') return <NoticeCard notice={state.notice} />;
  return <StateView phase={state.phase} retry={open.load} signIn={() => replaceRoute('/login')} />;
}

function NoticeCard({ notice }: { notice: VuskNotice }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const amount = walletNoticeAmount(notice);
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
                {label ? `${label}: ${value}` : value}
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

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  content: { padding: spacing.lg },
  card: { ...card, gap: spacing.md, padding: spacing.xl },
  fact: { color: colors.textMuted, overflowWrap: 'anywhere' },
  footnote: { color: colors.textTertiary },
}));
