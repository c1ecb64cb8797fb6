import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { themedStyles } from '@/ui/theme';

import type { ReadyGift } from './useGiftSending';

type Props = { gift: ReadyGift | null; onConfirm: () => void; onCancel: () => void };

/** The last look at a gift before money moves. */
export function GiftSendConfirmSheet({ gift, onConfirm, onCancel }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <BottomSheet visible={gift !== null} title={t('giftCard.send')} onClose={onCancel}>
      <View style={styles.content}>
        <Row label={t('send.toAccount')} value={gift?.friendName} />
        <Row label={t('send.paymentCard')} value={gift?.tokenName} />
        <Row label={t('giftCard.amount')} value={`${gift?.draft.amount} ${gift?.symbol}`} isLarge />
        <View style={styles.buttons}>
          <PrimaryButton
            isFinal
            testID="gift-send-confirm"
            label={t('confirmSheet.confirm')}
            onPress={onConfirm}
          />
          <SecondaryButton
            testID="gift-send-cancel"
            label={t('confirmSheet.cancel')}
            onPress={onCancel}
          />
        </View>
      </View>
    </BottomSheet>
  );
}

type RowProps = { label: string; value: string | undefined; isLarge?: boolean };

function Row({ label, value, isLarge = false }: RowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <AppText preset="subhead" style={styles.label}>
        {label}
      </AppText>
      <AppText
        preset={isLarge ? 'title3' : 'callout'}
        style={[styles.value, isLarge && styles.amount]}
      >
        {value}
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  content: { paddingHorizontal: spacing.xl, gap: spacing.md },
  row: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    gap: spacing.lg,
  },
  label: { color: colors.textMuted },
  value: { flexShrink: 1, textAlign: 'right' },
  amount: { fontWeight: '700', fontVariant: ['tabular-nums'] },
  buttons: { marginTop: spacing.sm, gap: spacing.sm },
}));
