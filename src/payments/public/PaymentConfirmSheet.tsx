/*
 * Shows what a payment or transfer will do and asks for a yes or no. The figures come in as
 * finished strings; nothing is calculated here but the size of the type. The mode picks a table of
 * translation keys, and quantity swaps the heading of the first column. Amount, fee and payer
 * stand side by side, with the card, the balance afterwards and the addresses below. The sheet
 * keeps no state of its own: confirming and cancelling go straight to the owner, which controls
 * visible.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import CopyableValue from '@/ui/CopyableValue';
import { themedStyles } from '@/ui/theme';

type PaymentConfirmSheetProps = {
  /**
   * Changes the wording alone; the layout and the callbacks are the same for both.
   */
  mode?: 'payment' | 'transfer';
  /** The Token moves in whole units. */
  quantity?: boolean;
  visible: boolean;
  /**
   * Its length also sets the size of both figures, so separators and decimals count.
   */
  amount: string;
  symbol: string;
  cardName: string;
  merchantName: string;
  balanceAfter: string;
  /**
   * If it is left out or empty, the payer's column goes and the other two share the width.
   */
  payerName?: string;
  sourceAddress?: string;
  /** Whose wallet it is, where the page knows. */
  recipientName?: string;
  recipientAddress?: string;
  /** Called on every press: the owner closes the sheet, and pays once. */
  onConfirm: () => void;
  /**
   * Called by the cancel button and when the sheet itself is closed.
   */
  onCancel: () => void;
};

/**
 * As a Record over fixed names, it makes a missing entry in either mode a type error.
 */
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
  // Only the phone would shrink a long amount to its column by itself.
  const size = Math.max(12, Math.min(28, 160 / amount.length));
  // A row without an address is dropped, even if its owner is known. The names end up in the keys
  // and in test IDs such as confirm-source-address.
  const addresses = [
    { name: 'source', label: t('txHistory.from'), address: payment.sourceAddress },
    {
      name: 'recipient',
      label: t('txHistory.to'),
      owner: payment.recipientName,
      address: payment.recipientAddress,
    },
  ];

  return (
    <BottomSheet label={t(wording.confirm)} visible={visible} onClose={onCancel} maxHeight={0.9}>
      <View style={styles.content}>
        <View style={styles.columns}>
          <Column label={t(wording[quantity ? 'quantity' : 'amount'])} isFirst>
            <Figure text={amount} size={size} symbol={symbol} />
          </Column>
          <Column label={t('confirmSheet.fee')}>
            <Figure text="0" size={size} symbol={symbol} />
          </Column>
          {payerName ? (
            <Column label={t(wording.payer)}>
              <AppText preset="callout" numberOfLines={2} style={styles.payer}>
                {payerName}
              </AppText>
            </Column>
          ) : null}
        </View>
        <View style={styles.rule} />
        <AppText preset="callout">
          {t(wording.card, { card: payment.cardName, merchant: payment.merchantName })}
        </AppText>
        <AppText preset="footnote" style={styles.muted}>
          {t(wording.balance, { balance: payment.balanceAfter })}
        </AppText>
        {addresses.map(({ name, label, owner, address }) =>
          address ? (
            <View key={name}>
              <AppText preset="caption" style={styles.muted}>
                {label}
              </AppText>
              {owner ? <AppText preset="headline">{owner}</AppText> : null}
              <CopyableValue testID={`confirm-${name}-address`} value={address} label={label} />
            </View>
          ) : null,
        )}
        <View style={styles.buttons}>
          <PrimaryButton isFinal label={t(wording.confirm)} onPress={onConfirm} />
          <SecondaryButton label={t('confirmSheet.cancel')} onPress={onCancel} />
        </View>
      </View>
    </BottomSheet>
  );
}

/**
 * Columns draw their dividing line on the left, so the first one does without.
 */
type ColumnProps = PropsWithChildren<{ label: string; isFirst?: boolean }>;

function Column({ label, isFirst = false, children }: ColumnProps) {
  const styles = useStyles();
  return (
    <View style={[styles.column, !isFirst && styles.ruled]}>
      <AppText preset="caption" style={styles.label}>
        {label}
      </AppText>
      {children}
    </View>
  );
}

/**
 * The size is 160 divided by the number of characters in the amount, held between 12 and 28:
 * '9.50' gives 40 and becomes 28, '1,234.56' gives 20, and sixteen characters give 10 and become
 * 12. The fee takes the amount's size, so the two figures match.
 */
function Figure({ text, size, symbol }: { text: string; size: number; symbol: string }) {
  const styles = useStyles();
  return (
    <>
      <AppText numberOfLines={1} style={[styles.figure, { fontSize: size }]}>
        {text}
      </AppText>
      <AppText preset="caption" style={styles.label}>
        {symbol}
      </AppText>
    </>
  );
}

/**
 * Figures and payer share a line height of 36, so the symbols beneath the figures keep their place
 * whatever the size of the type.
 */
const useStyles = themedStyles(({ colors, spacing, hairline }) => ({
  content: { paddingHorizontal: spacing.xl, gap: spacing.md },
  columns: { flexDirection: 'row' },
  column: { flex: 1, minWidth: 0, alignItems: 'center', gap: spacing.xs, padding: spacing.xs },
  ruled: { borderLeftWidth: hairline, borderLeftColor: colors.borderStrong },
  label: { color: colors.textMuted, textAlign: 'center' },
  figure: { lineHeight: 36, fontWeight: '700', fontVariant: ['tabular-nums'] },
  payer: { lineHeight: 36, textAlign: 'center' },
  rule: { height: hairline, backgroundColor: colors.borderStrong },
  muted: { color: colors.textMuted },
  buttons: { marginTop: spacing.sm, gap: spacing.sm },
}));
