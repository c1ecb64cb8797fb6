/*
 * Scrolls a form when the keyboard opens or a field takes focus, so that its main button comes
 * into sight. The caller attaches both refs and wires up onScroll and onFieldFocus. Views are
 * measured where they lie in the window, and the distance is added to the offset that onScroll
 * recorded last; without onScroll that offset would stay 0 and the target would be wrong on a
 * scrolled page.
 */
import { useCallback, useEffect, useRef } from 'react';
import {
  Keyboard,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  TextInput,
  type View,
} from 'react-native';

const MARGIN = 16;

type Frame = { top: number; height: number };

/**
 * Resolves with undefined when there is no view, so that a form without a focused field doesn't
 * hold up the Promise.all in reveal.
 */
const frameOf = (view: Pick<View, 'measureInWindow'> | null | undefined) =>
  new Promise<Frame | undefined>((resolve) => {
    if (!view) resolve(undefined);
    else view.measureInWindow((_x, top, _width, height) => resolve({ top, height }));
  });

/** How far to scroll so that the button clears the keyboard and the field stays in sight. */
export function revealDistance(
  action: Frame,
  field: Frame | undefined,
  { keyboardTop, topInset }: { keyboardTop: number; topInset: number },
): number {
  const overlap = action.top + action.height + MARGIN - keyboardTop;
  if (overlap <= 0) return 0;
  // The field limits the scroll: it may rise no higher than MARGIN below the top inset. A field at
  // 70 with an inset of 40 allows 14, even if the button needs 46. A field already above that line
  // gives 0, not a scroll backwards.
  return field ? Math.min(overlap, Math.max(0, field.top - topInset - MARGIN)) : overlap;
}

/** Keeps a form's main button above the keyboard, without losing the field that is typed in. */
export function useKeyboardReveal(topInset: number) {
  const scrollRef = useRef<ScrollView>(null);
  const actionRef = useRef<View>(null);
  const offset = useRef(0);
  const keyboardTop = useRef<number | undefined>(undefined);

  const reveal = useCallback(() => {
    requestAnimationFrame(async () => {
      // A field can take focus before the keyboard is up. Nothing happens then, and
      // keyboardDidShow calls reveal again.
      if (keyboardTop.current === undefined) return;
      const [action, field] = await Promise.all([
        frameOf(actionRef.current),
        frameOf(TextInput.State.currentlyFocusedInput()),
      ]);
      // The keyboard may have gone while the views were measured. Without this second check a late
      // answer could scroll the page away from the top, where keyboardDidHide has sent it.
      if (!action || keyboardTop.current === undefined) return;
      const edges = { keyboardTop: keyboardTop.current, topInset };
      const distance = revealDistance(action, field, edges);
      if (distance > 0) {
        scrollRef.current?.scrollTo({ y: offset.current + distance, animated: true });
      }
    });
  }, [topInset]);

  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => {
        keyboardTop.current = endCoordinates.screenY;
        reveal();
      }),
      Keyboard.addListener('keyboardDidHide', () => {
        keyboardTop.current = undefined;
        scrollRef.current?.scrollTo({ y: 0, animated: true });
      }),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, [reveal]);

  const onScroll = useCallback(({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    offset.current = nativeEvent.contentOffset.y;
  }, []);

  return { scrollRef, actionRef, onScroll, onFieldFocus: reveal };
}
