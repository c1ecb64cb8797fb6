/*
 * Draws the row of page tabs, with a line under the chosen one and a help button beside the first.
 * The chosen page belongs to the parent: a press reports a page through onChange, a sideways swipe
 * reports a step through onTurn, and the line moves only once the new page comes back as a prop.
 * Measured widths flow from the layout callbacks into state, and from there into the font size,
 * the place of the help button and the length of the line.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppDialog from '@/ui/AppDialog';
import { useAppearancePreferences } from '@/ui/appearance';
import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import { fitFontSize } from '@/ui/fitFontSize';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget, touchTargetFrame } from '@/ui/touchTarget';
import { useDialog } from '@/ui/useDialog';

import { type HomePage, homePages, pageIndex } from './homePages';
import { usePageSwipe } from './usePageSwipe';

type Props = {
  page: HomePage;
  onChange: (page: HomePage) => void;
  /**
   * 1 asks for the next page, after a swipe to the left, and -1 for the one before. The parent has
   * to deal with a step past either end.
   */
  onTurn: (step: 1 | -1) => void;
};

/** By so much the hint is larger for the finger than the place that it takes from the text. */
const HINT_MARGIN = 11;
/**
 * The button reaches over this place by HINT_MARGIN on both sides: with a touch target of 44, the
 * text gives up only 44 - 2 * 11 = 22.
 */
const HINT_WIDTH = minTouchTarget() - 2 * HINT_MARGIN;

export function PageTabs({ page, onChange, onTurn }: Props) {
  const styles = useStyles();
  const { t } = useTranslation();
  const { spacing, typography } = useTheme();
  const { width: windowWidth, fontScale } = useAppViewport();
  // The window's width serves as a first guess until onLayout reports the real width of the bar.
  const [width, setWidth] = useState(windowWidth);
  // Undefined until the first tab is laid out; the hint isn't drawn before that, so it never shows
  // up in a wrong place.
  const [hintLeft, setHintLeft] = useState<number>();
  // A finger has to move more than 20 sideways before the swipe takes over, so a slightly shaky
  // press still reaches its tab.
  const swipe = usePageSwipe({ claimsAfter: 20, onTurn });
  // Equal shares of what the side padding leaves: a bar of 360 with a spacing.lg of 15 gives (360
  // - 30) / 3 = 110. Without the lower bound of 0, a very narrow bar would give a negative width.
  const tabWidth = Math.max(0, width - 2 * spacing.lg) / homePages.length;

  // The first tab has the least space for its text: its hint stands beside it.
  const fontSize = Math.min(
    ...homePages.map(({ page: each, label }) =>
      fitFontSize(
        t(label),
        tabWidth - (each === 'assets' ? HINT_WIDTH : 0),
        typography.subhead.fontSize * fontScale,
      ),
    ),
  );

  return (
    <View
      testID="wallet-sticky-tabs"
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={styles.bar}
      {...swipe}
    >
      <View role="tablist" style={styles.tabs}>
        {homePages.map((each) => (
          <View key={each.page} style={styles.cell}>
            <Pressable
              testID={each.testID}
              role="tab"
              aria-selected={each.page === page}
              onPress={() => onChange(each.page)}
              onLayout={({ nativeEvent: { layout } }) => {
                // layout.x counts from the cell, and the first cell begins after the bar's
                // padding, so spacing.lg is added to get a position within the bar.
                if (each.page === 'assets') setHintLeft(spacing.lg + layout.x + layout.width);
              }}
              style={({ pressed }) => [
                styles.tab,
                each.page !== 'assets' && styles.wholeCell,
                pressed && styles.pressed,
              ]}
            >
              <AppText
                preset="subhead"
                numberOfLines={1}
                allowFontScaling={false} // the size reckons with it
                style={[
                  styles.label,
                  { fontSize, lineHeight: 1.35 * fontSize },
                  each.page === page && styles.selectedLabel,
                ]}
              >
                {t(each.label)}
              </AppText>
            </Pressable>
            {each.page === 'assets' && <View style={styles.hintPlace} />}
          </View>
        ))}
      </View>
      {hintLeft !== undefined && <AssetsHint left={hintLeft} />}
      <Indicator index={pageIndex(page)} width={tabWidth} />
    </View>
  );
}

function Indicator({ index, width }: { index: number; width: number }) {
  const styles = useStyles();
  const { reduceMotion } = useAppearancePreferences();
  // Holds an index, not a distance, and is multiplied by the width when drawn: index 2 at a width
  // of 110 lies at 220. A new width thus takes effect at once, without an animation.
  const [position] = useState(() => new Animated.Value(index));
  useEffect(() => {
    const move = Animated.timing(position, {
      toValue: index,
      duration: reduceMotion ? 0 : 180,
      useNativeDriver: Platform.OS !== 'web',
    });
    move.start();
    // Ends a running move before the next one begins, or when the line is unmounted.
    return () => move.stop();
  }, [position, index, reduceMotion]);
  return (
    <Animated.View
      testID="wallet-tab-indicator"
      aria-hidden
      style={[
        styles.indicator,
        { width, transform: [{ translateX: Animated.multiply(position, width) }] },
      ]}
    />
  );
}

/** Stands in the first tab's cell, but isn't one of the tabs. */
function AssetsHint({ left }: { left: number }) {
  const styles = useStyles();
  const { t } = useTranslation();
  const { show, dialogProps } = useDialog();
  const explain = () =>
    show(t('home.merchantHintTitle'), t('home.merchantHintBody'), [
      { text: t('home.merchantHintOk'), style: 'default' },
    ]);
  return (
    <>
      <Pressable
        role="button"
        aria-label={t('home.merchantHintTitle')}
        onPress={explain}
        style={[styles.hint, { left: left - HINT_MARGIN }]}
      >
        <View style={styles.hintBox}>
          <AppText preset="meta" style={styles.label}>
            ?
          </AppText>
        </View>
      </Pressable>
      <AppDialog {...dialogProps} />
    </>
  );
}

/**
 * The first tab is only as wide as its text and may shrink, while hintPlace keeps its width, so a
 * long label can't push the hint out of its cell.
 */
const useStyles = themedStyles(({ colors, palette, spacing, hairline }) => ({
  bar: {
    backgroundColor: colors.surface,
    flexDirection: 'row',
    paddingHorizontal: spacing.lg,
    borderBottomWidth: hairline,
    borderBottomColor: palette.separatorOpaque,
    userSelect: 'none',
  },
  tabs: { flex: 1, flexDirection: 'row' },
  cell: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  tab: { flexShrink: 1, minHeight: minTouchTarget(), justifyContent: 'center' },
  wholeCell: { flexGrow: 1 }, // the hint stands right behind the text of the first
  pressed: { opacity: 0.8 },
  label: { color: colors.textMuted, textAlign: 'center' },
  selectedLabel: { color: colors.text, fontWeight: '600' },
  indicator: {
    position: 'absolute',
    left: spacing.lg,
    bottom: 0,
    height: 2,
    borderRadius: 1,
    backgroundColor: colors.text,
    pointerEvents: 'none',
  },
  hintPlace: { width: HINT_WIDTH },
  hint: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    position: 'absolute',
  },
  hintBox: {
    width: 18,
    height: 18,
    borderRadius: 5,
    borderWidth: 1,
    borderColor: colors.borderStrong,
    alignItems: 'center',
    justifyContent: 'center',
  },
}));
