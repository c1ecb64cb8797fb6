/*
 * Lays out the top of a screen and works out how large its title can be. The controls on both
 * sides report their widths after layout; from these come the place of the title, then its font
 * size, and then whether it may take two lines. The title lies in an absolute layer over the bar,
 * so its size can't change the widths that it depends on. `BackButton` and `NavBarIconButton` are
 * the controls to put beside it, and both can be used elsewhere.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Path } from 'react-native-svg';

import { useTranslation } from '@/i18n';

import { AppText } from './AppText';
import { useAppViewport } from './AppWindow';
import { SMALLEST_FONT_SIZE } from './fitFontSize';
import { IconSvg } from './IconSvg';
import Surface from './Surface';
import { type ThemeColors, useTheme } from './theme';
import { minTouchTarget, touchTargetFrame } from './touchTarget';
import { useFitFontSize } from './useFitFontSize';

export type NavBarProps = {
  /**
   * An empty title is treated like none, and neither the small nor the large form is drawn.
   */
  title?: string;
  /** Stands right behind the title and is centred with it. */
  titleTrailing?: ReactNode;
  /** Keeps the title still when controls of up to this width come and go beside it. */
  titleSideWidth?: number;
  /** Shows the title large under the bar. */
  large?: boolean;
  /**
   * Without it, and without `leading`, the left side stays empty.
   */
  onBack?: () => void;
  backLabel?: string;
  /** Replaces the back button. */
  leading?: ReactNode;
  trailing?: ReactNode;
  /** "solid" lets the screen's own background show. */
  material?: 'solid' | 'chrome';
};

/**
 * The top of a screen. The title is centred on the screen and never runs under the controls; a long one
 * is set smaller, and at last in two lines. Only a word that has no room in the middle leaves it.
 */
export default function NavBar({
  title,
  titleTrailing,
  titleSideWidth = 0,
  large = false,
  onBack,
  backLabel,
  leading,
  trailing,
  material = 'solid',
}: NavBarProps) {
  const { colors, spacing, typography } = useTheme();
  const { width } = useAppViewport();
  // The same limit goes to `maxFontSizeMultiplier` below. The two must agree, or the title would
  // be drawn at another scale than the one it was fitted for.
  const fitFontSize = useFitFontSize(MAX_TITLE_GROWTH);
  const insets = useSafeAreaInsets();
  // Zero until the first layout; till then `insetOf` falls back on its minimum. The measured views
  // don't shrink, so they report the natural width of their controls.
  const [leadingWidth, setLeadingWidth] = useState(0);
  const [trailingWidth, setTrailingWidth] = useState(0);

  // How far the title stays from the edge of the bar on one side. Absolute positions ignore the
  // bar's padding, so it is added here. With a spacing of 16 and controls of 44 and 100, the
  // result is 16 + 100 = 116.
  const insetOf = (...controls: number[]) =>
    spacing.lg + Math.max(minTouchTarget(), titleSideWidth, ...controls);
  // What is left for the text between two insets. In a window 360 wide without safe areas, 116 on
  // both sides leaves 360 - 232 - 8 = 120.
  const spaceIn = ({ left, right }: { left: number; right: number }) =>
    width - insets.left - insets.right - left - right - 2 * TITLE_MARGIN;
  // The wider side counts for both, as the title is only centred if the insets are equal.
  const inset = insetOf(leadingWidth, trailingWidth);
  const centred = { left: inset, right: inset };
  // Asks for a size just above the smallest one. A word that doesn't reach it could be broken in
  // the middle once the title wraps, as wrapping happens only at the smallest size.
  const hasRoom = (word: string) =>
    fitFontSize(word, spaceIn(centred), SMALLEST_FONT_SIZE + 1) > SMALLEST_FONT_SIZE;
  // If one word has no room, each side keeps only what its own controls need. With 44 on the left
  // and 100 on the right, the insets become 60 and 116, and the room grows from 120 to 176, but
  // the title is no longer in the middle of the screen.
  const titlePlace = title?.split(' ').every(hasRoom)
    ? centred
    : { left: insetOf(leadingWidth), right: insetOf(trailingWidth) };
  const titleSize = fitFontSize(title ?? '', spaceIn(titlePlace), typography.headline.fontSize);
  // The second line is allowed only when shrinking has come to its end.
  const isSmallest = titleSize === SMALLEST_FONT_SIZE;
  // Goes on a view inside the surface, so that the chrome also fills the area behind the status
  // bar.
  const safeArea = {
    paddingTop: insets.top,
    paddingLeft: insets.left,
    paddingRight: insets.right,
  };

  // The trailing side comes after the title and so lies above it. A null `leading` still gives way
  // to the back button, as `??` doesn't tell it from a missing one.
  const content = (
    <>
      <View testID="consumer-nav-bar" style={[styles.bar, { paddingHorizontal: spacing.lg }]}>
        <View style={styles.side}>
          <View
            testID="consumer-nav-leading-content"
            onLayout={({ nativeEvent }) => setLeadingWidth(nativeEvent.layout.width)}
            style={[styles.controls, { gap: spacing.sm }]}
          >
            {leading ??
              (onBack && <BackButton onPress={onBack} label={backLabel} colors={colors} />)}
          </View>
        </View>
        {title && !large ? (
          <View style={[styles.titleArea, titlePlace]}>
            <View style={styles.title}>
              <AppText
                role="heading"
                preset="headline"
                numberOfLines={isSmallest ? 2 : 1}
                maxFontSizeMultiplier={MAX_TITLE_GROWTH}
                style={[
                  styles.titleText,
                  { fontSize: titleSize },
                  isSmallest && styles.smallestTitle,
                ]}
              >
                {title}
              </AppText>
              {titleTrailing}
            </View>
          </View>
        ) : null}
        <View style={[styles.side, styles.trailingSide]}>
          <View
            testID="consumer-nav-trailing-content"
            onLayout={({ nativeEvent }) => setTrailingWidth(nativeEvent.layout.width)}
            style={[styles.controls, { gap: spacing.sm }]}
          >
            {trailing}
          </View>
        </View>
      </View>
      {title && large ? (
        <AppText
          role="heading"
          preset="largeTitle"
          style={[styles.largeTitle, { paddingBottom: spacing.md }]}
        >
          {title}
        </AppText>
      ) : null}
    </>
  );

  if (material === 'solid') return <View style={safeArea}>{content}</View>;
  return (
    <Surface variant="chrome" testID="consumer-nav-surface" style={styles.surface}>
      <View style={safeArea}>{content}</View>
    </Surface>
  );
}

type BackButtonProps = {
  onPress: () => void;
  label?: string;
  /** For a bar that lies on a picture or in the dark. */
  colors?: Pick<ThemeColors, 'text'>;
};

/**
 * An empty label counts as none: only the arrow is drawn, and the translated word for "back" is
 * read out instead.
 */
export function BackButton({ onPress, label, colors }: BackButtonProps) {
  const { t } = useTranslation();
  const theme = useTheme();
  const color = (colors ?? theme.colors).text;
  return (
    <Pressable
      testID="consumer-nav-back"
      role="button"
      aria-label={label || t('common.back')}
      onPress={onPress}
      style={({ pressed }) => [styles.backButton, pressed && styles.pressed]}
    >
      <IconSvg width={11} height={14} viewBox="0 0 8 14">
        <Path
          d="M7 1L1 7l6 6"
          stroke={color}
          strokeWidth={2}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </IconSvg>
      {label ? <AppText style={{ fontSize: 17, color }}>{label}</AppText> : null}
    </Pressable>
  );
}

type NavBarIconButtonProps = {
  children: ReactNode;
  onPress?: () => void;
  disabled?: boolean;
  /**
   * Required, because the children may be nothing but an icon, which gives a screen reader no
   * words.
   */
  accessibilityLabel: string;
  testID?: string;
};

export function NavBarIconButton({
  children,
  onPress,
  disabled,
  accessibilityLabel,
  testID,
}: NavBarIconButtonProps) {
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={accessibilityLabel}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.iconButton, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

/** Keeps the title off a text beside it. */
const TITLE_MARGIN = 4;
/**
 * Two lines of the smallest title are 2 × 17 × 1.5 = 51 high, and the bar is 52. Whoever changes
 * one of these numbers has to check the others.
 */
const MAX_TITLE_GROWTH = 1.5; // its two lines just fit into the bar then

/**
 * `box-none` keeps the title's layer from catching presses itself, so controls beneath its empty
 * parts still get them. `maxWidth` and `flexShrink` make the text give way before `titleTrailing`
 * does.
 */
const styles = StyleSheet.create({
  // Of the line around the surface only the lower edge shows; the others lie off the screen.
  surface: {
    borderRadius: 0,
    marginTop: -StyleSheet.hairlineWidth,
    marginHorizontal: -StyleSheet.hairlineWidth,
    paddingTop: StyleSheet.hairlineWidth,
    paddingHorizontal: StyleSheet.hairlineWidth,
  },
  bar: { height: 52, flexDirection: 'row', alignItems: 'center' },
  side: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  trailingSide: { justifyContent: 'flex-end' },
  controls: { flexDirection: 'row', alignItems: 'center', flexShrink: 0 },
  titleArea: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    paddingHorizontal: TITLE_MARGIN,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    maxWidth: '100%',
    gap: 6,
  },
  titleText: { flexShrink: 1, textAlign: 'center' },
  smallestTitle: { lineHeight: 17 },
  largeTitle: { paddingHorizontal: 20, paddingTop: 4 },
  backButton: { ...touchTargetFrame(), flexDirection: 'row', alignItems: 'center', gap: 4 },
  iconButton: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
});
