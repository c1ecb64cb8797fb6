/*
 * Shows the receiving account, the card and the amount of a gift that is ready to send, and
 * reports confirm or cancel to its owner. It holds no state: the gift comes from useGiftSending by
 * way of GiftForm, and its presence alone opens the sheet.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { BottomSheet } from '@/ui/BottomSheet';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { DetailRow } from '@/ui/DetailRow';
import { themedStyles } from '@/ui/theme';

import type { ReadyGift } from './useGiftSending';

/**
 * A null gift means that nothing is waiting to be confirmed. The owner has to set it back to null
 * to close the sheet, as neither button hides it by itself.
 */
type Props = { gift: ReadyGift | null; onConfirm: () => void; onCancel: () => void };

/** The last look at a gift before money moves. */
export function GiftSendConfirmSheet({ gift, onConfirm, onCancel }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Dismissing the sheet counts as cancelling, exactly like the second button.
  return (
    <BottomSheet visible={gift !== null} title={t('giftCard.send')} onClose={onCancel}>
      <View style={styles.content}>
        <DetailRow preset="callout" label={t('send.toAccount')} value={gift?.friendName ?? ''} />
        <DetailRow preset="callout" label={t('send.paymentCard')} value={gift?.tokenName ?? ''} />
        <DetailRow
          preset="title3"
          label={t('giftCard.amount')}
          value={`${gift?.draft.amount} ${gift?.symbol}`}
          labelStyle={styles.amountLabel}
          valueStyle={styles.amount}
        />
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

/**
 * amountLabel brings the label of the title3 row down to callout size and normal weight, so that
 * only the figure stands out.
 */
const useStyles = themedStyles(({ spacing, typography }) => ({
  content: { paddingHorizontal: spacing.xl, gap: spacing.md },
  amountLabel: { fontSize: typography.callout.fontSize, fontWeight: '400' },
  amount: { fontWeight: '700', fontVariant: ['tabular-nums'] },
  buttons: { marginTop: spacing.sm, gap: spacing.sm },
}));
