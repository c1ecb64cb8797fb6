/*
 * Shows the paying card as a row that opens the card picker, with its balance or the reason why no
 * card is there. The row only calls onOpen; the choice itself reaches this panel through the form.
 * Below it stand a retry line for a failed load and a fault for a missing token, each shown on its
 * own condition. BalanceLine is shared with the amount panel.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { detailStyles } from '@/ui/listStyles';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles, useTheme } from '@/ui/theme';

import type { TransferCard } from '../../form/transferCard';
import type { TransferForm } from '../useTransferForm';

/**
 * "The Corner Cafe" gives "TC": the first two words, one letter each. An empty name splits into
 * one empty word, whose missing letter defaults to an empty string, so the result is "M".
 * Destructuring takes a whole code point, so an emoji isn't cut in half.
 */
const initialsOf = ({ merchantName }: TransferCard) =>
  merchantName
    .split(/\s+/)
    .slice(0, 2)
    .map(([letter = '']) => letter.toUpperCase())
    .join('') || 'M';

/** "Available: 12.50 / Corner Cafe" */
export function BalanceLine({ card, testID }: { card: TransferCard; testID?: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The slash is added together with the name, so a card without a merchant shows the balance
  // alone.
  const { balance, merchantName } = card;
  return (
    <AppText testID={testID} preset="footnote" style={styles.balance}>
      {t('send.availableBalance', { balance }) + (merchantName ? ` / ${merchantName}` : '')}
    </AppText>
  );
}

type Props = { form: TransferForm; isBusy: boolean; onOpen: () => void };

/** The card that pays, and why there is none. */
export function TokenPanel({ form, isBusy, onOpen }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // A request in the route disables the selector, so the card can't be swapped for another one
  // here.
  const { card, wallet, route } = form;
  // Looked up by the wallet's phase, and only when there is no card. In the ready phase that means
  // the load finished without a card to pay with; a new phase needs an entry here.
  const emptyTexts = {
    loading: 'common.loading',
    ready: 'send.noCard',
    failed: 'directTransfer.loadFailed',
  } as const;

  return (
    <View testID="consumer-transfer-payment-panel" style={styles.panel}>
      <Pressable
        testID="consumer-transfer-card-selector"
        role="button"
        disabled={route.request !== undefined || isBusy}
        onPress={onOpen}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <Avatar
          label={card?.merchantName ?? ''}
          initials={card ? initialsOf(card) : 'M'}
          imageUrl={card?.merchantLogoUrl}
          size={44}
          circle
        />
        <View style={styles.texts}>
          <AppText preset="headline">{card?.name ?? t(emptyTexts[wallet.phase])}</AppText>
          {card && <BalanceLine testID="consumer-transfer-balance" card={card} />}
        </View>
        <AppIcon name="arrow-down" size={16} color={colors.textMuted} />
      </Pressable>
      {wallet.phase === 'failed' && (
        <RetryLine
          testID="consumer-transfer-assets-retry"
          message={t('directTransfer.loadFailed')}
          onRetry={wallet.reload}
        />
      )}
      {form.isTokenMissing && (
        <AppText preset="footnote" role="alert" style={styles.fault}>
          {t(route.isSourceSwitch ? 'scan.sourceTokenUnavailable' : 'scan.scanTokenUnavailable')}
        </AppText>
      )}
    </View>
  );
}

/**
 * The shared panel and row styles are spread first, so the zero margin and border after them take
 * effect. In the other order the shared values would win.
 */
const useStyles = themedStyles((theme) => {
  const { colors, spacing } = theme;
  const { paymentPanel, cardRow } = detailStyles(theme);
  return {
    panel: { ...paymentPanel, marginTop: 0 },
    row: { ...cardRow, borderBottomWidth: 0 },
    pressed: { backgroundColor: colors.surfaceMuted },
    texts: { flex: 1, minWidth: 0, gap: 2 },
    balance: { color: colors.textMuted },
    fault: {
      paddingHorizontal: spacing.lg,
      paddingBottom: spacing.md,
      fontWeight: '600',
      color: colors.dangerText,
      textAlign: 'center',
    },
  };
});
