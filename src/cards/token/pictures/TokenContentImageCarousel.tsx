/*
 * Shows a Token's pictures as a row that is swiped page by page, with dots over its lower edge and
 * a full-screen preview on tap. The outer component sorts and cuts the list and draws nothing when
 * it is empty, so the inner one can count on at least one picture. The viewport and the measured
 * frame give one page width, from which the page number is worked out as the user scrolls. That
 * number in turn places the scroller again when the width changes.
 */
import { useState } from 'react';
import { type NativeScrollEvent, ScrollView, View } from 'react-native';

import { MAX_CARD_GRID_IMAGES, sortContentImages } from '@/tokens/tokenImages';
import type { ContentImage } from '@/services/api/types';
import { useAppViewport } from '@/ui/AppWindow';
import { PicturePreview } from '@/ui/media/PicturePreview';
import { themedStyles } from '@/ui/theme';

import { Slide } from './Slide';
import { pageAt, slideWidth } from './slideRules';

/** The pictures of a Token, one beside the other. A tap shows them over the whole screen. */
export function TokenContentImageCarousel({ images }: { images: readonly ContentImage[] }) {
  // Sorted before the cut, so that the pictures left out are the last in order and not the last of
  // the list as it came.
  const shown = sortContentImages(images).slice(0, MAX_CARD_GRID_IMAGES);
  if (shown.length === 0) return null;
  // Other pictures begin at the first page, and close what shows the former ones.
  return <Slides key={shown.map(({ url }) => url).join('\n')} images={shown} />;
}

function Slides({ images }: { images: readonly ContentImage[] }) {
  const styles = useStyles();
  const viewport = useAppViewport();
  const [frameWidth, setFrameWidth] = useState<number>();
  const [page, setPage] = useState(0);
  const [openedIndex, setOpenedIndex] = useState<number | null>(null);
  // Until the first layout there is no frame width and the viewport alone decides: 390 by 844
  // gives the smaller of 358 and 600, so 358.
  const width = slideWidth(viewport, frameWidth);

  // With slides of 358 an offset of 573 is 1.6 pages and gives page 2, the third picture. An
  // offset that isn't a finite number gives no page, and the current one stays.
  const follow = ({ contentOffset }: NativeScrollEvent) =>
    setPage((current) => pageAt(contentOffset.x, width, images.length) ?? current);

  return (
    <View
      testID="token-image-carousel"
      onLayout={({ nativeEvent }) => {
        // A width of zero would shrink the slides to the single pixel that slideWidth keeps as its
        // minimum.
        if (nativeEvent.layout.width > 0) setFrameWidth(nativeEvent.layout.width);
      }}
      style={styles.frame}
    >
      <ScrollView
        key={width} // a turned phone shows the same page, in its new place
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        contentOffset={{ x: page * width, y: 0 }}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => follow(nativeEvent)}
        style={[styles.scroller, { width }]}
      >
        {images.map((image, index) => (
          <Slide
            key={[image.id, index, image.url, image.wideUrl].join('\n')}
            uri={image.url || image.wideUrl || ''}
            width={width}
            index={index}
            onOpen={() => setOpenedIndex(index)}
          />
        ))}
      </ScrollView>
      {images.length > 1 && (
        <View testID="token-image-pagination" style={styles.dots}>
          {images.map((image, index) => (
            <View key={index} style={[styles.dot, index === page && styles.currentDot]} />
          ))}
        </View>
      )}
      <PicturePreview
        preview={
          openedIndex !== null
            ? { images: images.map(({ url, wideUrl }) => url || wideUrl || ''), index: openedIndex }
            : null
        }
        onClose={() => setOpenedIndex(null)}
      />
    </View>
  );
}

/**
 * The dots lie over the pictures, so they take no touches: a tap or swipe on them reaches the
 * slide below.
 */
const useStyles = themedStyles(({ colors }) => ({
  frame: { alignItems: 'center' },
  scroller: { flexGrow: 0 },
  dots: {
    position: 'absolute',
    bottom: 10,
    flexDirection: 'row',
    gap: 6,
    pointerEvents: 'none',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#FFFFFF', opacity: 0.6 },
  currentDot: { backgroundColor: colors.accent, opacity: 1 }, // nearly white in the dark
}));
