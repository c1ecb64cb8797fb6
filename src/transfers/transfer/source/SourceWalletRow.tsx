/*
 * Shows which account pays, and offers to change it where that is possible. `usePayerName` picks
 * the name from the form's profile and card, and the row uses it for both of its shapes: a card
 * from another context than the personal one, or the person's own wallet. The row keeps no state;
 * a press goes to `onChange`.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { PaymentAccountRow } from '@/payments/public/PaymentAccountRow';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import type { TransferForm } from '../useTransferForm';

/** Who pays, as the page and the last question before the payment name them. */
export function usePayerName({ route, wallet, card }: TransferForm): string {
  const { t } = useTranslation();
  const own = wallet.profile?.nickname || wallet.profile?.id;
  // In a chat the person's own name comes first, elsewhere the label of the card's source. With
  // nickname 'Ann' and label 'Café', a chat shows 'Ann' and any other page 'Café'.
  const names = route.chat ? [own, card?.sourceLabel] : [card?.sourceLabel, own];
  // `find(Boolean)` skips empty text as well as missing values, so the general wallet name is used
  // only when both are blank.
  return names.find(Boolean) ?? t('asset.personalWallet');
}

type Props = { form: TransferForm; isBusy: boolean; onChange: () => void };

export function SourceWalletRow({ form, isBusy, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  const name = usePayerName(form);
  const { card, wallet, route, merchant } = form;
  const testID = 'consumer-transfer-source-account';
  const isDisabled = isBusy || !wallet.session;

  // Such a card gets no action, so the wallet can't be changed from here. Without a card, the
  // personal row below is shown.
  if (card && card.contextId !== 'personal') {
    const { sourceLogoUrl, merchantName } = card;
    return (
      <PaymentAccountRow {...{ testID, name }} imageUrl={sourceLogoUrl} subtitle={merchantName} />
    );
  }
  // The button appears only when a merchant is paid outside a chat; otherwise a badge takes its
  // place.
  return (
    <PaymentAccountRow
      {...{ testID, name }}
      imageUrl={wallet.profile?.avatarUrl}
      address={wallet.session?.walletAddress ?? ''}
      actions={
        merchant && !route.chat ? (
          <Pressable
            testID="consumer-transfer-change-source"
            role="button"
            disabled={isDisabled}
            onPress={onChange}
            style={({ pressed }) => [
              styles.action,
              isCrowded && styles.ownLine,
              (pressed || isDisabled) && styles.faint,
            ]}
          >
            <AppText preset="footnote" style={styles.change}>
              {t('send.changeSourceWallet')}
            </AppText>
          </Pressable>
        ) : (
          <View style={[styles.action, isCrowded && styles.ownLine]}>
            <AppText preset="caption" style={styles.badge}>
              {t('send.currentAccount')}
            </AppText>
          </View>
        )
      }
    />
  );
}

/**
 * `ownLine` has to follow `action` in the style lists: its full width replaces the 32% limit on a
 * crowded screen.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  action: { maxWidth: '32%', minHeight: minTouchTarget(), justifyContent: 'center' },
  change: { fontWeight: '600', color: colors.accentText, textAlign: 'right' },
  ownLine: { maxWidth: '100%', marginLeft: 'auto' },
  faint: { opacity: 0.5 },
  badge: {
    paddingVertical: spacing.xs,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
    overflow: 'hidden',
    color: colors.accentText,
    backgroundColor: colors.accentSoft,
  },
}));
