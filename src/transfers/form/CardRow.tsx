/*
 * Draws a card in two ways: as the row that shows which one a form pays with, and as a radio
 * option in a list to choose from. Both read the card they are given and report a press through
 * onPress, while the choice itself is kept by the caller. A blockReason affects the option alone:
 * the row shows name and balance without looking at it.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import Avatar from '@/ui/Avatar';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { useNameLetters } from '@/ui/nameLetters';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import type { TransferCard } from './transferCard';

type RowProps = {
  card: TransferCard | null;
  /** Stands there without a card. */
  emptyText: string;
  /**
   * Without it the avatar gets no image address, just the merchant's name and initials.
   */
  showsLogo?: boolean;
  /**
   * Takes away the arrow as well, so that the row no longer looks as if it opened something.
   */
  disabled: boolean;
  /** Opens the list of cards. */
  onPress: () => void;
  testID: string;
  balanceTestID?: string;
};

/** The card that a form pays with. */
export function SelectedCardRow({
  card,
  emptyText,
  showsLogo = false,
  disabled,
  onPress,
  testID,
  balanceTestID,
}: RowProps) {
  const { t } = useTranslation();
  const { colors, typography } = useTheme();
  // The room kept for the balance grows with the font: a line height of 18 at scale 1.5 keeps 27,
  // and 54 when crowded, enough for two lines.
  const { fontScale } = useAppViewport();
  const isCrowded = useIsCrowded();
  const { initialsFor } = useNameLetters();
  const styles = useStyles();
  // Empty without a card or a merchant name; the line below the title then shows the balance
  // without a slash.
  const merchantName = card?.merchantName ?? '';
  const balance = card && t('send.availableBalance', { balance: card.balance });
  // Kept while the cards load, so that nothing below moves then.
  const minHeight = typography.footnote.lineHeight * fontScale * (isCrowded ? 2 : 1);
  return (
    <Pressable
      testID={testID}
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Avatar
        label={merchantName}
        initials={initialsFor(merchantName)}
        imageUrl={showsLogo ? card?.merchantLogoUrl : undefined}
        size={44}
        circle
      />
      <View style={styles.texts}>
        <AppText preset="headline">{card?.name ?? emptyText}</AppText>
        <View style={{ minHeight }}>
          {balance && (
            <AppText testID={balanceTestID} preset="footnote" style={styles.muted}>
              {merchantName ? `${balance} / ${merchantName}` : balance}
            </AppText>
          )}
        </View>
      </View>
      {!disabled && (
        <MaterialIcons aria-hidden name="keyboard-arrow-down" size={24} color={colors.textMuted} />
      )}
    </Pressable>
  );
}

type OptionProps = {
  card: TransferCard;
  isSelected: boolean;
  /**
   * Blocks presses just as a blockReason does, but doesn't dim the texts.
   */
  disabled?: boolean;
  /** Names the merchant, where the list doesn't. */
  showsMerchant?: boolean;
  onPress: () => void;
};

/**
 * Looked up by blockReason, so a new reason needs its text here too.
 */
const blockTexts = {
  EXPIRED: 'send.cardExpired',
  NOT_REDEEMABLE: 'send.cardNotRedeemable',
} as const;

/** One card to choose from. */
export function CardOption({ card, isSelected, disabled, showsMerchant, onPress }: OptionProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { name, merchantName, balance, symbol, blockReason } = card;
  // A selected card may be blocked. It then loses the tick, the background and aria-checked
  // together, so it never looks like a valid choice.
  const isChosen = isSelected && !blockReason;
  return (
    <Pressable
      role="radio"
      aria-checked={isChosen}
      disabled={disabled || blockReason !== null}
      onPress={onPress}
      style={({ pressed }) => [styles.row, (pressed || isChosen) && styles.pressed]}
    >
      <View style={[styles.texts, blockReason && styles.blocked]}>
        <AppText preset="headline">{name}</AppText>
        <AppText preset="footnote" style={styles.muted}>
          {[showsMerchant && merchantName, `${balance} ${symbol}`].filter(Boolean).join(' · ')}
        </AppText>
        {blockReason && <AppText preset="footnote">{t(blockTexts[blockReason])}</AppText>}
      </View>
      {isChosen && <AppIcon name="checkmark" size={20} color={colors.accent} />}
    </Pressable>
  );
}

/**
 * The flex of the texts pushes the arrow or tick to the end of the row and makes long names wrap
 * before it.
 */
const useStyles = themedStyles(({ colors, palette, spacing }) => ({
  row: {
    outlineOffset: -2, // the card around it cuts off a browser's focus ring
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  pressed: { backgroundColor: palette.bgSubtle },
  texts: { flex: 1, gap: 2 },
  muted: { color: colors.textMuted },
  blocked: { opacity: 0.45 },
}));
