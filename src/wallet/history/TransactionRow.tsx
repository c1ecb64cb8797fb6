/*
 * Draws one transaction as a row that can be pressed to unfold its hash and addresses. Status,
 * business action and direction together decide the avatar colours, the badge, the sign and the
 * name on display. The row keeps no open state of its own: a press reports the id, and the list
 * answers with a changed isOpen. The rules for direction, short addresses and dates come from
 * transactionRules, so that the row and the list's filter agree on what was received.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { formatDisplayUnitAmount } from '@/i18n/amounts';
import { getLocalizedApiErrorMessage } from '@/i18n/apiErrors';
import type { WalletTransaction } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import CopyableValue from '@/ui/CopyableValue';
import { type Theme, themedStyles, useTheme } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { InitialAvatar } from './InitialAvatar';
import { formatTxDate, getDirection, shortAddress } from './transactionRules';

/**
 * onPress takes the id, so one function can serve all rows. A closure made per row would be a new
 * prop each time and undo the memo below.
 */
type Props = {
  transaction: WalletTransaction;
  isNew: boolean;
  isOpen: boolean;
  isHighlighted: boolean;
  onPress: (id: string) => void;
};

/** What a transaction was, which decides its colours. */
function kindOf({ status, businessAction, ...rest }: WalletTransaction) {
  // Failure is checked first, so interest that failed looks failed, not like interest.
  if (status === 'failed') return 'failed';
  // The rest still holds direction and type, which is what getDirection reads.
  return businessAction === 'INTEREST_ACCRUAL' ? 'interest' : getDirection(rest);
}

/**
 * The keys are exactly the four results of kindOf, so the lookup by kind finds an entry in each
 * case. A new kind needs its colours here.
 */
const avatarColors = ({ colors, tag }: Theme) => ({
  failed: { bg: colors.surfaceMuted, text: colors.textMuted },
  interest: { bg: colors.accentSoft, text: colors.accentText },
  received: { bg: colors.successSoft, text: tag.success.text },
  sent: { bg: colors.surfaceMuted, text: colors.textMuted },
});

/**
 * When the list renders again, rows whose five props are unchanged are skipped. Opening another
 * row changes isOpen for two rows at most.
 */
export const TransactionRow = memo(function TransactionRow(props: Props) {
  const { transaction, isNew, isOpen, isHighlighted, onPress } = props;
  const { t, i18n } = useTranslation();
  const theme = useTheme();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  const { id, token, balanceAfter } = transaction;
  const kind = kindOf(transaction);
  const isFailed = kind === 'failed';
  // Asked anew instead of read from kind, because kind says "failed" or "interest" for some rows
  // and loses the direction. The sign and the other party still depend on it.
  const isReceived = getDirection(transaction) === 'received';
  const isPending = transaction.status === 'pending';
  // A failed incoming payment passes this test too. Its amount still comes out muted, because that
  // style stands later in the array and wins.
  const hasArrived = isReceived && !isPending;
  // The row names the opposite side: the sender of incoming money, the recipient of outgoing
  // money.
  const other = isReceived
    ? { ...sideOf(transaction, 'from'), imageUrl: transaction.fromAvatarUrl }
    : { ...sideOf(transaction, 'to'), imageUrl: transaction.toAvatarUrl };
  // Interest is labelled as such instead of by the party it came from; the picture is still that
  // of the other party.
  const name =
    transaction.businessAction === 'INTEREST_ACCRUAL' ? t('txHistory.interestLabel') : other.name;

  // The highlight stands after the failed style, so a failed row that is being looked for gets the
  // highlight's border. The sign of the amount comes from the direction and is put before the
  // formatted figure. In a crowded layout the name may take two lines, the badges go below it, the
  // money moves under the token, and a failure reason gets five lines instead of two.
  return (
    <View style={[styles.row, isFailed && styles.failed, isHighlighted && styles.highlighted]}>
      <Pressable
        testID={`transaction-row-${id}`}
        role="button"
        aria-expanded={isOpen}
        onPress={() => onPress(id)}
        style={({ pressed }) => [styles.summary, pressed && styles.pressed]}
      >
        <InitialAvatar
          name={name}
          imageUrl={other.imageUrl}
          size={42}
          {...avatarColors(theme)[kind]}
        />
        <View style={styles.texts}>
          <View style={[styles.line, styles.heading]}>
            <AppText
              preset="headline"
              numberOfLines={isCrowded ? 2 : 1}
              style={[styles.name, isCrowded && styles.ownLine]}
            >
              {name}
            </AppText>
            {isNew && (
              <AppText testID={`transaction-new-${id}`} preset="tiny" style={styles.newMark}>
                {t('home.newTransaction')}
              </AppText>
            )}
            <AppText
              preset="tiny"
              style={[
                styles.badge,
                isFailed || isPending
                  ? styles.badgeOpen
                  : isReceived
                    ? styles.badgeIn
                    : styles.badgeOut,
              ]}
            >
              {t(badgeText(transaction))}
            </AppText>
          </View>
          <AppText preset="footnote" style={styles.muted}>
            {formatTxDate(transaction.createdAt, i18n.language)}
          </AppText>
          <View style={!isCrowded && styles.line}>
            <View style={!isCrowded && styles.token}>
              {token?.name && <AppText preset="subhead">{token.name}</AppText>}
              {token?.tokenType && (
                <AppText preset="caption" style={styles.muted}>
                  {t(`cardType.${token.tokenType}`, { defaultValue: token.tokenType })}
                </AppText>
              )}
            </View>
            <View style={styles.money}>
              <AppText
                preset="headline"
                style={[hasArrived && styles.amountIn, isFailed && styles.muted]}
              >
                {`${isReceived ? '+' : '-'}${formatDisplayUnitAmount(transaction.amount)}`}
              </AppText>
              {balanceAfter ? (
                <AppText preset="caption" style={styles.muted}>
                  {t('txHistory.balanceAfter', { balance: formatDisplayUnitAmount(balanceAfter) })}
                </AppText>
              ) : null}
            </View>
          </View>
          {isFailed && (
            <AppText preset="footnote" numberOfLines={isCrowded ? 5 : 2} style={styles.reason}>
              {getLocalizedApiErrorMessage(
                t,
                transaction.failureMessage,
                'txHistory.paymentFailedHint',
              )}
            </AppText>
          )}
        </View>
      </Pressable>
      {isOpen && <Details transaction={transaction} />}
    </View>
  );
});

/** Which way money went, once it has. */
function badgeText(transaction: WalletTransaction): TextKey {
  // Failed and pending come before the direction, so a pending incoming payment reads as pending
  // and not as received. The colours of the badge follow the same split; change both together.
  if (transaction.status === 'failed') return 'txHistory.statusFailed';
  if (transaction.status === 'pending') return 'txHistory.statusPending';
  return getDirection(transaction) === 'received'
    ? 'txHistory.directionIn'
    : 'txHistory.directionOut';
}

function sideOf(transaction: WalletTransaction, side: 'from' | 'to') {
  // The side completes the field name: "from" reads fromNickname here and fromAddress below.
  const nickname = transaction[`${side}Nickname`];
  // An empty nickname counts as none, which ?? would not do. With neither nickname nor address the
  // name is an empty string.
  return { name: nickname || shortAddress(transaction[`${side}Address`]) };
}

/**
 * Mounted only while the row is open, so closed rows don't build these values.
 */
function Details({ transaction }: { transaction: WalletTransaction }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { id } = transaction;
  // The testID is also the React key further down, so it has to differ between the entries of one
  // row.
  const values = [
    // One that is still on its way has no hash yet.
    { label: t('txHistory.txId'), value: transaction.txHash, testID: `transaction-hash-${id}` },
    {
      label: t('txHistory.from'),
      value: transaction.fromAddress,
      testID: `transaction-from-${id}`,
    },
    { label: t('txHistory.to'), value: transaction.toAddress, testID: `transaction-to-${id}` },
  ];
  // Entries without a value are dropped with their label, so a pending row shows no empty hash.
  return (
    <View testID={`transaction-detail-${id}`} style={styles.details}>
      {values
        .filter(({ value }) => value)
        .map((entry) => (
          <View key={entry.testID}>
            <AppText preset="caption" style={styles.muted}>
              {entry.label}
            </AppText>
            <CopyableValue {...entry} />
          </View>
        ))}
    </View>
  );
}

/**
 * Each row has a border of 2, transparent at first, so that failing or being highlighted only
 * changes its colour and nothing shifts. In a crowded layout ownLine raises the name's minimum
 * width from 50% to 100%, which makes the wrapping heading push the badges onto the next line.
 */
const useStyles = themedStyles(({ colors, radius, spacing, tag }) => ({
  row: {
    marginHorizontal: spacing.lg,
    marginBottom: spacing.md,
    borderRadius: radius.lg,
    borderWidth: 2,
    borderColor: 'transparent',
    backgroundColor: colors.surface,
    overflow: 'hidden',
  },
  failed: { borderColor: colors.dangerBorder },
  highlighted: { borderColor: colors.highlight },
  summary: { flexDirection: 'row', gap: spacing.md, padding: spacing.lg },
  pressed: { backgroundColor: colors.surfaceMuted },
  texts: { flex: 1, gap: spacing.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  heading: { flexWrap: 'wrap', rowGap: 2 },
  name: { flex: 1, minWidth: '50%' }, // else the marks go below it
  ownLine: { minWidth: '100%' },
  token: { flex: 1 },
  money: { alignItems: 'flex-end' },
  muted: { color: colors.textMuted },
  amountIn: { color: tag.success.text },
  reason: { color: colors.dangerText },
  newMark: { color: colors.accentText, fontWeight: '600' },
  badge: {
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontWeight: '600',
  },
  badgeOpen: { color: colors.textMuted, backgroundColor: colors.surfaceMuted },
  badgeIn: { color: tag.success.text, backgroundColor: colors.successSoft },
  badgeOut: { color: tag.danger.text, backgroundColor: colors.dangerSoft },
  details: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
}));
