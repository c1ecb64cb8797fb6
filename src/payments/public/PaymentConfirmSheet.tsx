import { Fragment } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { PrimaryButton, SecondaryButton } from '@/ui';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import CopyableValue from '@/ui/CopyableValue';
import { themedStyles } from '@/ui/theme';

export type PaymentConfirmSheetProps = {
  mode?: 'payment' | 'transfer';
  /** The Token moves in whole units. */
  quantity?: boolean;
  visible: boolean;
  amount: string;
  symbol: string;
  cardName: string;
  merchantName: string;
  balanceAfter: string;
  payerName?: string;
  sourceAddress?: string;
  recipientAddress?: string;
  /** Called on every press: the owner closes the sheet, and pays once. */
  onConfirm: () => void;
  onCancel: () => void;
};

type Wording = Record<'amount' | 'quantity' | 'payer' | 'card' | 'balance' | 'confirm', TextKey>;

const wordings: Record<'payment' | 'transfer', Wording> = {
  payment: {
    amount: 'confirmSheet.actualAmount',
    quantity: 'confirmSheet.actualQuantity',
    payer: 'confirmSheet.payer',
    card: 'confirmSheet.payWith',
    balance: 'confirmSheet.balanceAfter',
    confirm: 'confirmSheet.confirm',
  },
  transfer: {
    amount: 'confirmSheet.transferAmount',
    quantity: 'confirmSheet.transferQuantity',
    payer: 'confirmSheet.sender',
    card: 'confirmSheet.transferWith',
    balance: 'confirmSheet.transferBalanceAfter',
    confirm: 'confirmSheet.confirmTransfer',
  },
};

/** The last look at a payment before money moves. */
export function PaymentConfirmSheet({
  mode = 'payment',
  quantity = false,
  visible,
  amount,
  symbol,
  payerName,
  onConfirm,
  onCancel,
  ...payment
}: PaymentConfirmSheetProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const wording = wordings[mode];
  const columns = [
    { label: t(wording[quantity ? 'quantity' : 'amount']), figure: amount, unit: symbol },
    { label: t('confirmSheet.fee'), figure: '0', unit: symbol },
  ];
  const addresses = [
    { name: 'source', label: t('txHistory.from'), address: payment.sourceAddress },
    { name: 'recipient', label: t('txHistory.to'), address: payment.recipientAddress },
  ];

  return (
    <BottomSheet visible={visible} onClose={onCancel} maxHeight={0.9}>
      <View style={styles.content}>
        <View style={styles.columns}>
          {columns.map(({ label, figure, unit }, index) => (
            <Fragment key={label}>
              {index > 0 && <View style={styles.upright} />}
              <View style={styles.column}>
                <AppText preset="caption" style={styles.label}>
                  {label}
                </AppText>
                <AppText
                  numberOfLines={1}
                  style={[styles.figure, { fontSize: figureSize(figure) }]}
                >
                  {figure}
                </AppText>
                <AppText preset="caption" style={styles.label}>
                  {unit}
                </AppText>
              </View>
            </Fragment>
          ))}
          {payerName ? (
            <>
              <View style={styles.upright} />
              <View style={styles.column}>
                <AppText preset="caption" style={styles.label}>
                  {t(wording.payer)}
                </AppText>
                <AppText preset="callout" numberOfLines={2} style={styles.payer}>
                  {payerName}
                </AppText>
              </View>
            </>
          ) : null}
        </View>
        <View style={styles.rule} />
        <AppText preset="callout">
          {t(wording.card, { card: payment.cardName, merchant: payment.merchantName })}
        </AppText>
        <AppText preset="footnote" style={styles.balance}>
          {t(wording.balance, { balance: payment.balanceAfter })}
        </AppText>
        {addresses.map(
          ({ name, label, address }) =>
            address && (
              <View key={name}>
                <AppText preset="caption" style={styles.balance}>
                  {label}
                </AppText>
                <CopyableValue testID={`confirm-${name}-address`} value={address} label={label} />
              </View>
            ),
        )}
        <View style={styles.buttons}>
          <PrimaryButton label={t(wording.confirm)} onPress={onConfirm} />
          <SecondaryButton label={t('confirmSheet.cancel')} onPress={onCancel} />
        </View>
      </View>
    </BottomSheet>
  );
}

/** No platform but the phone shrinks a text to its column. */
const figureSize = (figure: string) => Math.max(12, Math.min(28, (28 * 6) / figure.length));

const useStyles = themedStyles(({ colors, spacing, hairline }) => ({
  content: { paddingHorizontal: spacing.xl, gap: spacing.md },
  columns: { flexDirection: 'row' },
  column: { flex: 1, minWidth: 0, alignItems: 'center', gap: spacing.xs, padding: spacing.xs },
  upright: { width: hairline, backgroundColor: colors.borderStrong },
  label: { color: colors.textMuted, textAlign: 'center' },
  figure: { lineHeight: 36, fontWeight: '700', fontVariant: ['tabular-nums'] },
  payer: { lineHeight: 36, textAlign: 'center' },
  rule: { height: hairline, backgroundColor: colors.borderStrong },
  balance: { color: colors.textMuted },
  buttons: { marginTop: spacing.sm, gap: spacing.sm },
}));
