import { useCallback, useEffect, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

type Options = {
  /** Whether somebody came for the airdrop, and hasn't scrolled yet. */
  isSought: boolean;
  hasLoaded: boolean;
  onScrolled: () => void;
};

/** Keeps the end of the page, where the airdrop is, in sight until it has loaded or somebody scrolls. */
export function useAirdropInSight({ isSought, hasLoaded, onScrolled }: Options) {
  const page = useRef<ScrollView>(null);
  const isHeld = useRef(isSought);
  const lastOffset = useRef(0);

  const show = useCallback(() => {
    if (isHeld.current) page.current?.scrollToEnd({ animated: false });
  }, []);

  useEffect(() => {
    if (!hasLoaded) return;
    requestAnimationFrame(() => {
      show();
      isHeld.current = false;
    });
  }, [hasLoaded, show]);

  /** Wheel, keys, fingers, screen readers: from the end, all of them can only lead up. */
  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const isAtEnd = contentOffset.y + layoutMeasurement.height >= contentSize.height - 1;
    if (contentOffset.y < lastOffset.current && !isAtEnd) {
      isHeld.current = false;
      if (isSought) onScrolled();
    }
    lastOffset.current = contentOffset.y;
  }

  return {
    ref: page,
    onScroll,
    scrollEventThrottle: 16,
    // On the phone, a command that is given at once overtakes the new layout.
    onContentSizeChange: () => requestAnimationFrame(show),
  };
}
