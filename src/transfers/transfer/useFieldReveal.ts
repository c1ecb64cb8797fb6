import { useRef } from 'react';
import type { ScrollView, View } from 'react-native';

const KEYBOARD_MS = 150;
const MARGIN = 16;

/** Scrolls a field to the top of its form once the keyboard has come up. */
export function useFieldReveal() {
  const scrollRef = useRef<ScrollView>(null);
  const contentRef = useRef<View>(null);

  function reveal(field: View | null) {
    setTimeout(() => {
      const content = contentRef.current;
      if (!field || !content) return; // the page is gone
      field.measureLayout(content, (_x, top) =>
        scrollRef.current?.scrollTo({ y: Math.max(0, top - MARGIN), animated: true }),
      );
    }, KEYBOARD_MS);
  }
  return { scrollRef, contentRef, reveal };
}
