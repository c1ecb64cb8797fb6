import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';

const KEYBOARD_MS = 150;
const MARGIN = 16;

/** Scrolls a page so that somebody sees what they type once the keyboard has come up. */
export function useFieldReveal() {
  const scrollRef = useRef<ScrollView>(null);
  const reveal = (top: number) =>
    setTimeout(() => {
      scrollRef.current?.scrollTo({ y: Math.max(0, top - MARGIN), animated: true });
    }, KEYBOARD_MS);
  return { scrollRef, reveal };
}

/** For a section of such a page: `<PaymentSection onLayout={onLayout}>`, and in it `reveal(getTop())`. */
export function useSectionTop() {
  const top = useRef(0);
  return {
    getTop: () => top.current,
    onLayout({ nativeEvent }: LayoutChangeEvent) {
      top.current = nativeEvent.layout.y;
    },
  };
}
