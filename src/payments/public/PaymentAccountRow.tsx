/*
 * Lays out one wallet in a row: avatar, name with an optional subtitle and copyable address, then
 * a button to change it and further actions. Two things steer the layout: useIsCrowded lets the
 * row wrap, and the measured width of the text column sets the font size of a name that is itself
 * an address. Measuring takes a first pass, so such a name is laid out once before its size can be
 * fitted.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import CopyableValue from '@/ui/CopyableValue';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget, touchTargetFrame } from '@/ui/touchTarget';
import { useFitFontSize } from '@/ui/useFitFontSize';
import { useIsCrowded } from '@/ui/useIsCrowded';

type PaymentAccountRowProps = {
  /** An address takes one line, however small. */
  name: string;
  /** Its room is kept while the text is empty. */
  address?: string;
  /**
   * Without a picture the avatar still has the name as its label.
   */
  imageUrl?: string | null;
  subtitle?: string;
  compact?: boolean;
  /** The name says what is wrong. */
  error?: boolean;
  /** Offers to take another wallet. */
  onChange?: () => void;
  /** Further buttons at the end of the row. */
  actions?: ReactNode;
  testID?: string;
};

/** A wallet that pays or is paid. */
export function PaymentAccountRow({
  name,
  address,
  imageUrl,
  subtitle,
  compact = false,
  error = false,
  onChange,
  actions,
  testID = 'payment-account',
}: PaymentAccountRowProps) {
  const styles = useStyles();
  const { typography } = useTheme();
  const isCrowded = useIsCrowded();
  const fitFontSize = useFitFontSize();
  // Infinity stands for not yet measured. Until onLayout reports a width, an address is held to
  // one line, so that it can't wrap first and jump when the fitted size arrives.
  const [width, setWidth] = useState(Infinity);
  const preset = compact ? 'callout' : 'headline';
  // A plain name such as 'Corner Shop' may wrap and keeps its preset size, while one that starts
  // with '0x' is fitted to the column.
  const isAddress = name.startsWith('0x');
  return (
    <View testID={testID} style={[styles.row, isCrowded && styles.wrapping]}>
      <Avatar
        testID={`${testID}-avatar`}
        label={name}
        imageUrl={imageUrl}
        size={compact ? 32 : 44}
        circle
      />
      <View
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={[
          styles.texts,
          isCrowded && styles.wideTexts,
          address !== undefined && styles.balanced,
        ]}
      >
        <AppText
          preset={preset}
          numberOfLines={isAddress && width === Infinity ? 1 : undefined} // until it fits
          aria-live={error ? 'polite' : 'off'}
          style={[
            error && styles.error,
            isAddress && { fontSize: fitFontSize(name, width, typography[preset].fontSize) },
          ]}
        >
          {name}
        </AppText>
        {subtitle ? (
          <AppText preset="caption" style={styles.subtitle}>
            {subtitle}
          </AppText>
        ) : null}
        {address ? (
          <CopyableValue
            testID={`${testID}-address`}
            value={address}
            style={styles.address}
            textStyle={styles.addressText}
          />
        ) : null}
        {address === '' && <View style={[styles.address, styles.noAddress]} />}
      </View>
      {onChange && (
        <ChangeButton testID={`${testID}-change`} onPress={onChange} isIcon={Boolean(actions)} />
      )}
      {actions}
    </View>
  );
}

/**
 * With further actions in the row the button becomes a pencil, which takes less room; without them
 * it is a text.
 */
type ChangeButtonProps = { testID: string; onPress: () => void; isIcon: boolean };

/**
 * In a crowded row the text form may take a full line, pushed to the right edge.
 */
function ChangeButton({ testID, onPress, isIcon }: ChangeButtonProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  // Read out in both forms, since the icon carries no text.
  const label = t('send.changeRecipient');
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [
        isIcon ? styles.icon : styles.change,
        !isIcon && isCrowded && styles.ownLine,
        pressed && styles.pressed,
      ]}
    >
      {isIcon ? (
        <AppIcon name="edit" size={18} color={colors.accent} />
      ) : (
        <AppText preset="footnote" style={styles.changeText}>
          {label}
        </AppText>
      )}
    </Pressable>
  );
}

/**
 * An address of undefined takes no room, while '' draws an empty block as high as a touch target,
 * so its place is kept until the address arrives. The negative margins let that height reach into
 * the neighbouring lines. In a crowded row wideTexts reserves seven times the headline's font size
 * for the name, which at a size of 16 would be 112, so the buttons wrap to the next line instead
 * of squeezing it.
 */
const useStyles = themedStyles(({ colors, spacing, typography }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    backgroundColor: colors.surface,
  },
  wrapping: { flexWrap: 'wrap', rowGap: 0 },
  texts: { flex: 1, minWidth: 0 },
  wideTexts: { minWidth: 7 * typography.headline.fontSize },
  error: { color: colors.dangerText },
  subtitle: { color: colors.textMuted },
  // The address can be pressed above and below its line, which mustn't push the name upwards.
  balanced: { paddingTop: spacing.sm },
  address: { marginVertical: -spacing.sm },
  addressText: typography.caption,
  noAddress: { height: minTouchTarget() },
  icon: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  change: { maxWidth: '28%', minHeight: minTouchTarget(), justifyContent: 'center' },
  ownLine: { maxWidth: '100%', marginLeft: 'auto' },
  changeText: { color: colors.accentText, textAlign: 'right' },
  pressed: { opacity: 0.6 },
}));
