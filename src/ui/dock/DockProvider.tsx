/*
 * Owns the dock's animated value and its motion logic, and hands both to the screens and the bar
 * through context. Screens call `scroll`, `settle` and `expand`; the motion logic decides on a
 * target, and the callbacks given to it here animate or reset `progress`. Effects feed in what
 * comes from outside: motion settings, the screen reader, the keyboard and the app's state.
 */
import {
  createContext,
  type PropsWithChildren,
  useContext,
  useEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { Animated, AppState, Platform } from 'react-native';

import { screenReader } from '@/platform/screenReader';

import { useAppearancePreferences } from '../appearance';
import { useKeyboardVisible } from '../useKeyboardVisible';
import { createDockMotion, type ScrollDirection } from './createDockMotion';
import { DOCK_CONFIG } from './dockConfig';

export type DockController = {
  present: boolean;
  keyboardVisible: boolean;
  /** 0 at full size, 1 when compact. */
  progress: Animated.Value;
  scroll(direction: ScrollDirection): void;
  expand(): void;
  settle(): void;
};

const nothing = () => {};
/**
 * Being the context's default, this lets a screen outside the provider call the same methods
 * without checking `present`.
 */
const noDock: DockController = {
  present: false,
  keyboardVisible: false,
  progress: new Animated.Value(0),
  scroll: nothing,
  expand: nothing,
  settle: nothing,
};

const DockContext = createContext(noDock);

/** The dock around a screen; outside the tabs one that does nothing. */
export const useDockController = () => useContext(DockContext);

function createDock() {
  const progress = new Animated.Value(0);
  const motion = createDockMotion({
    moveTo: (target) =>
      Animated.timing(progress, {
        toValue: target === 'compact' ? 1 : 0,
        duration: DOCK_CONFIG.animationMs,
        useNativeDriver: Platform.OS !== 'web',
      }).start(),
    // The running animation has to stop first, or it could go on moving the value after the reset.
    jumpToExpanded() {
      progress.stopAnimation();
      progress.setValue(0);
    },
  });
  return { progress, motion };
}

export function DockProvider({ children }: PropsWithChildren) {
  // Passing the function itself creates the dock once; the same pair then lasts as long as the
  // provider.
  const [{ progress, motion }] = useState(createDock);
  const { reduceMotion } = useAppearancePreferences();
  const isReadAloud = useSyncExternalStore(screenReader.subscribe, screenReader.getSnapshot);
  const isStatic = reduceMotion || isReadAloud;
  const keyboardVisible = useKeyboardVisible();

  useEffect(() => motion.setStatic(isStatic), [motion, isStatic]);
  // Runs when the keyboard appears and when it goes, so the dock is at full size when it shows
  // again.
  useEffect(() => motion.expand(), [motion, keyboardVisible]);

  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active') motion.expand();
    });
    return () => {
      subscription.remove();
      // An idle timer left running would start a new animation after unmounting.
      motion.stop();
      progress.stopAnimation();
    };
  }, [motion, progress]);

  // The methods keep their identity when the keyboard changes, so effects that depend on `expand`
  // don't run again.
  const controller = useMemo(
    () => ({ present: true, keyboardVisible, progress, ...motion }),
    [keyboardVisible, progress, motion],
  );
  return <DockContext value={controller}>{children}</DockContext>;
}
