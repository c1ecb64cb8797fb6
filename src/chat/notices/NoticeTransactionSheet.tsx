/*
 * Shows the details of one notice in a bottom sheet. What the notice itself says appears at once;
 * if it names a transaction, the full record is loaded and then takes precedence over the notice.
 * Details draws both stages, so the sheet fills in rather than changing to another view, and
 * RecordLines adds what only the record knows.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatDisplayUnitAmount } from '@/i18n/amounts';
import { labelled } from '@/i18n/labelled';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getPersonalTransactionsByHash } from '@/services/api/transactions';
import type { ConsumerNotice, WalletTransaction } from '@/services/api/types';
import { walletNoticeAmount, walletNoticeDate, walletNoticeDateOnly } from '@/services/notices';
import { AppText } from '@/ui/AppText';
import { BottomSheet, SheetCloseButton } from '@/ui/BottomSheet';
import CopyableValue from '@/ui/CopyableValue';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

/**
 * The notice also decides whether the sheet is open: undefined means closed.
 */
type Props = { notice: ConsumerNotice | undefined; onClose: () => void };

/** The transaction behind a notice of the wallet. */
export function NoticeTransactionSheet({ notice, onClose }: Props) {
  const { t } = useTranslation();
  const isExpiry = notice?.kind === 'TOKEN_EXPIRED';
  return (
    <BottomSheet
      testID="notice-transaction-detail"
      visible={notice !== undefined}
      onClose={onClose}
      title={t(isExpiry ? 'noticeCenter.expiry' : 'txHistory.detailTitle')}
      action={<SheetCloseButton onPress={onClose} />}
    >
      {notice?.transaction && <WithTransaction notice={notice} transaction={notice.transaction} />}
      {notice && !notice.transaction && <Details notice={notice} />}
    </BottomSheet>
  );
}

type WithTransactionProps = {
  notice: ConsumerNotice;
  transaction: NonNullable<ConsumerNotice['transaction']>;
};

/**
 * Mounted only for a notice with a transaction, so the load always has an id and a hash, and a
 * notice without one asks the server nothing. While the record loads or after it fails, Details
 * still shows the notice, with a spinner or a retry line below.
 */
function WithTransaction({ notice, transaction: { id, txHash } }: WithTransactionProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const record = useLoaded(
    async (session) => {
      // One hash stands for several movements, as one payment can move several Tokens.
      const records = await accepted(getPersonalTransactionsByHash(txHash, session));
      // The id picks the one movement this notice is about; taking the first record could show
      // another Token's amount. When none fits, throwing makes the load fail, so the retry line
      // appears instead of a sheet that looks complete.
      const found = records.find((one) => one.id === id);
      if (!found) throw new Error('No such transaction');
      return found;
    },
    [id, txHash],
    { isFinancial: true },
  );
  return (
    <>
      <Details notice={notice} record={record.phase === 'ready' ? record.data : undefined} />
      {record.phase === 'loading' && <Spinner color={colors.accent} />}
      {record.phase === 'failed' && (
        <RetryLine message={t('walletNotices.loadError')} onRetry={record.refresh} />
      )}
    </>
  );
}

/**
 * The constant types keep each value a literal key, which a typed translator can check.
 */
const statusTexts = {
  failed: 'txHistory.statusFailed',
  pending: 'txHistory.statusPending',
  confirmed: 'txHistory.statusConfirmed',
} as const;

type DetailsProps = { notice: ConsumerNotice; record?: WalletTransaction };

/**
 * Works with or without a record. Each value that both sources know is taken from the record
 * first, and from the notice where the record is missing or has no such value.
 */
function Details({ notice, record }: DetailsProps) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { kind, merchant, actor, transaction, expiryEpochSeconds } = notice;
  // The two sources spell the direction differently, in lower case in the record and in capitals
  // in the notice. A record without a direction leaves the decision to the notice.
  const isIncoming = record?.direction ? record.direction === 'in' : notice.direction === 'IN';
  // The sign is added here only for a record, whose direction is held separately. An incoming
  // record whose amount is formatted as 1.5 reads +1.5. The text from walletNoticeAmount already
  // has its sign, so adding one would double it.
  const amount = record
    ? `${isIncoming ? '+' : '-'}${formatDisplayUnitAmount(record.amount)}`
    : walletNoticeAmount(notice);
  const other = merchant?.name || actor?.nickname;
  // The expiry comes in seconds and the formatter gets milliseconds: 1700000000 becomes
  // 1700000000000. The double negation turns a 0 into false, which draws nothing, whereas React
  // Native raises an error for a bare 0 outside a text.
  const expiry =
    kind === 'TOKEN_EXPIRED' &&
    !!expiryEpochSeconds &&
    walletNoticeDateOnly(expiryEpochSeconds * 1000, i18n.language);

  return (
    <View style={styles.details}>
      <AppText preset="headline">
        {record?.token?.name || notice.tokenName || notice.tokenSymbol}
      </AppText>
      {other && <AppText style={styles.muted}>{other}</AppText>}
      {amount && (
        <AppText preset="title1" style={[styles.amount, isIncoming && styles.incoming]}>
          {amount}
        </AppText>
      )}
      <AppText preset="subhead" style={styles.muted}>
        {walletNoticeDate(record?.createdAt ?? notice.occurredAt, i18n.language)}
      </AppText>
      {record && <RecordLines record={record} />}
      {expiry && <AppText>{labelled(t('noticeCenter.expiryDate'), expiry)}</AppText>}
      {kind === 'ACTIVITY' && !transaction && (
        <AppText style={styles.muted}>{t('txHistory.detailUnavailable')}</AppText>
      )}
    </View>
  );
}

/**
 * Drawn only once the record is there, as a notice alone has no status, balance or addresses.
 */
function RecordLines({ record }: { record: WalletTransaction }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { status, token, balanceAfter } = record;
  // A missing token type or balance leaves an empty entry that is skipped when drawing. A type
  // without a translation shows its own name through defaultValue.
  const facts = [
    t(statusTexts[status] ?? statusTexts.confirmed),
    token?.tokenType && t(`cardType.${token.tokenType}`, { defaultValue: token.tokenType }),
    balanceAfter && t('txHistory.balanceAfter', { balance: formatDisplayUnitAmount(balanceAfter) }),
  ];
  // Each pair holds a field of the record and the key of its label. The constant types keep the
  // field names literal, so record[field] is checked, and a field without a value gets neither
  // label nor copy control.
  const values = [
    ['txHash', 'txHistory.txId'],
    ['fromAddress', 'txHistory.from'],
    ['toAddress', 'txHistory.to'],
  ] as const;
  return (
    <>
      {facts.map((fact) => fact && <AppText key={fact}>{fact}</AppText>)}
      {values.map(
        ([field, label]) =>
          record[field] && ( // one that is still on its way has no hash yet
            <View key={field}>
              <AppText preset="caption" style={styles.muted}>
                {t(label)}
              </AppText>
              <CopyableValue
                testID={`notice-detail-${field}`}
                label={t(label)}
                value={record[field]}
              />
            </View>
          ),
      )}
    </>
  );
}

/**
 * The colour for incoming amounts is applied after the amount style and only adds to it, so
 * outgoing ones keep the preset's colour.
 */
const useStyles = themedStyles(({ colors, spacing, tag }) => ({
  details: { gap: spacing.sm, paddingHorizontal: spacing.xl, paddingBottom: spacing.lg },
  muted: { color: colors.textMuted },
  amount: { fontWeight: '700' },
  incoming: { color: tag.success.text },
}));
