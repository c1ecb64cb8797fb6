import { useIsFocused } from 'expo-router';
import {
  memo,
  type PropsWithChildren,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import {
  Animated,
  type GestureResponderHandlers,
  KeyboardAvoidingView,
  PanResponder,
  Platform,
  ScrollView,
  useWindowDimensions,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { windowRest } from '@/platform/windowRest';

import AdaptiveModal from './AdaptiveModal';
import { useAppearancePreferences } from './appearance';
import { AppText } from './AppText';
import { FORM_CONTENT_MAX_WIDTH } from './AppWindow';
import { Backdrop } from './Backdrop';
import { MaterialIcons } from './iconGlyphs';
import { NavBarIconButton } from './NavBar';
import { themedStyles, useTheme } from './theme';
import { minTouchTarget } from './touchTarget';

type BottomSheetProps = PropsWithChildren<{
  visible: boolean;
  /** A tap beside the sheet, a pull downwards and the back key ask for it. */
  onClose: () => void;
  /** Called once the sheet has slid away, or lies closed below another page. */
  onGone?: () => void;
  title?: string;
  /** What a screen reader calls a sheet without a title. */
  label?: string;
  /** Stands beside the title, for example a `SheetCloseButton`. */
  action?: ReactNode;
  /** The tallest it gets, as a share of the window. */
  maxHeight?: number;
  /** For content that is a list and scrolls by itself. */
  hasOwnScroll?: boolean;
  testID?: string;
  backdropTestID?: string;
}>;

/** A dialog that slides up from the lower edge, and makes way for the keyboard. */
export function BottomSheet({ visible, onGone, label, ...sheet }: BottomSheetProps) {
  const [isDrawn, setDrawn] = useState(visible); // also while it slides away
  const isPageShown = useIsFocused();
  if (visible && !isDrawn) setDrawn(true);
  if (!visible && isDrawn && !isPageShown) setDrawn(false); // another page has covered it already

  const tellGone = useEffectEvent(() => onGone?.());
  const wasDrawn = useRef(false);
  useEffect(() => {
    if (wasDrawn.current && !isDrawn) tellGone();
    wasDrawn.current = isDrawn;
  }, [isDrawn]);

  if (!isDrawn) return null;
  return (
    <AdaptiveModal
      transparent
      isLeaving={!visible}
      onRequestClose={sheet.onClose}
      aria-label={label ?? sheet.title}
    >
      <Sheet {...sheet} visible={visible} onGone={() => setDrawn(false)} />
    </AdaptiveModal>
  );
}

const SLIDE_MS = 250;
const useNativeDriver = Platform.OS !== 'web';

type SheetProps = Omit<BottomSheetProps, 'onGone' | 'label'> & { onGone: () => void };

function Sheet({
  visible,
  onClose,
  onGone,
  maxHeight = 0.85,
  testID,
  backdropTestID,
  ...content
}: SheetProps) {
  const styles = useStyles();
  const window = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const { reduceMotion } = useAppearancePreferences();
  const [height, setHeight] = useState(0);
  const [drag] = useState(createDrag);
  const { position, latest } = drag;
  const isMeasured = height > 0;

  useLayoutEffect(() => {
    Object.assign(latest, { height, close: onClose });
  });

  const leave = useEffectEvent(onGone);
  useEffect(() => {
    if (!isMeasured) {
      if (!visible) leave();
      return;
    }
    const slide = Animated.timing(position, {
      toValue: visible ? 1 : 0,
      duration: reduceMotion ? 0 : SLIDE_MS,
      useNativeDriver,
    });
    if (visible) windowRest.begin(); // lasts until it has arrived
    slide.start(({ finished }) => {
      if (finished && !visible) leave();
    });
    return () => slide.stop();
  }, [visible, isMeasured, reduceMotion, position]);

  const translateY = position.interpolate({
    inputRange: [0, 1],
    outputRange: [height || window.height, 0],
  });
  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={[styles.screen, { paddingTop: top }, !visible && styles.leaving]}
    >
      <Animated.View
        testID={testID}
        accessibilityViewIsModal
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        style={[
          styles.panel,
          { maxHeight: maxHeight * window.height, paddingBottom: Math.max(bottom, 20) },
          { transform: [{ translateY }] },
        ]}
      >
        <Content {...content} isCurrent={visible} panHandlers={drag.panHandlers} />
      </Animated.View>
      <Animated.View style={[styles.backdrop, { opacity: position }]}>
        <Backdrop testID={backdropTestID} onPress={onClose} />
      </Animated.View>
    </KeyboardAvoidingView>
  );
}

/** Where the sheet stands, from 0 below the edge to 1 in its place, and the finger that pulls it down. */
function createDrag() {
  const position = new Animated.Value(0);
  const latest = { height: 0, close: () => {} };
  const goBack = () =>
    Animated.spring(position, { toValue: 1, bounciness: 0, useNativeDriver }).start();
  const { panHandlers } = PanResponder.create({
    onMoveShouldSetPanResponder: (_, { dx, dy }) => dy > 4 && dy > Math.abs(dx),
    onPanResponderMove: (_, { dy }) => position.setValue(1 - Math.max(0, dy) / latest.height),
    onPanResponderRelease: (_, { dy, vy }) => {
      goBack(); // for an owner that keeps the sheet open
      if (dy > latest.height / 3 || vy > 1) latest.close();
    },
    onPanResponderTerminate: goBack,
  });
  return { position, latest, panHandlers };
}

type ContentProps = Pick<BottomSheetProps, 'title' | 'action' | 'hasOwnScroll' | 'children'> & {
  isCurrent: boolean;
  panHandlers: GestureResponderHandlers;
};

/** Stays as it was while the sheet slides away: its owner may have nothing left to show. */
const Content = memo(
  function Content({ title, action, hasOwnScroll, panHandlers, children }: ContentProps) {
    const styles = useStyles();
    return (
      <>
        <View {...panHandlers} style={styles.header}>
          <View style={styles.grip} />
          {(title || action) && (
            <View style={styles.titleRow}>
              <AppText role="heading" preset="section" style={styles.title}>
                {title}
              </AppText>
              {action}
            </View>
          )}
        </View>
        {hasOwnScroll ? (
          children
        ) : (
          <ScrollView bounces={false} keyboardShouldPersistTaps="handled">
            {children}
          </ScrollView>
        )}
      </>
    );
  },
  (_, next) => !next.isCurrent,
);

type CloseButtonProps = { onPress: () => void; label?: string; testID?: string };

export function SheetCloseButton({ onPress, label, testID }: CloseButtonProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <NavBarIconButton
      testID={testID}
      accessibilityLabel={label ?? t('common.close')}
      onPress={onPress}
    >
      <MaterialIcons aria-hidden name="close" size={24} color={colors.textMuted} />
    </NavBarIconButton>
  );
}

const useStyles = themedStyles(({ colors, shadow }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'flex-end' },
  leaving: { pointerEvents: 'none' },
  backdrop: { position: 'absolute', inset: 0 },
  panel: {
    zIndex: 1,
    width: '100%',
    maxWidth: FORM_CONTENT_MAX_WIDTH,
    flexShrink: 1,
    overflow: 'hidden',
    backgroundColor: colors.surface,
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    ...shadow.float,
  },
  header: { paddingTop: 8, paddingHorizontal: 20, userSelect: 'none' }, // a mouse pulls it, too
  grip: {
    alignSelf: 'center',
    width: 36,
    height: 4,
    marginBottom: 8,
    borderRadius: 2,
    backgroundColor: colors.borderStrong,
  },
  titleRow: { flexDirection: 'row', alignItems: 'center', minHeight: minTouchTarget(), gap: 12 },
  title: { flex: 1 },
}));
