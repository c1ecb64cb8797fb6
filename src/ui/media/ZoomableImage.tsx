/*
 * Draws up to nine pictures side by side on a black screen, with a counter, dots, a close mark and
 * buttons to print them all or save the one shown. A single `Showing` state holds the page, the
 * load results and the export message, and it starts over during render when the addresses or the
 * start page change. The strip hook takes the touches and hands page turns back through `onPage`,
 * which moves counter and dots. Load results are filed by page under the current attempt and
 * decide between spinner, retry button and bare picture.
 */
import { useState } from 'react';
import { Animated, Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';

import { Image } from '../Image';
import { Spinner } from '../Spinner';
import { minTouchTarget } from '../touchTarget';
import { ownTouches } from './ownTouches';
import { usePictureExport } from './pictures/usePictureExport';
import { usePictureStrip } from './pictures/usePictureStrip';

/**
 * The same limit as in `createPictureExport`, where `exportImagesPdf` refuses a tenth picture.
 */
const MAX_PAGES = 9;

type Props = {
  /** Addresses of the pictures; the first nine count. */
  images: string[];
  /**
   * Counts from 0; a value outside the pages is moved to the nearest one.
   */
  initialIndex?: number;
  onClose: () => void;
};

/**
 * `undefined` means no answer yet, which is what brings up the spinner.
 */
type LoadState = 'loaded' | 'failed' | undefined;

/** What the viewer shows of one list of pictures. Loading answers count for their own attempt only. */
type Showing = {
  /**
   * Start page and addresses in one string; a difference from the current props means that this
   * state belongs to an earlier list.
   */
  key: string;
  index: number;
  /**
   * Goes up with a new list and with a retry. It is also the React key of the images, so a new
   * number mounts them afresh and loads them again.
   */
  attempt: number;
  /**
   * Indexed by page and filled in the order in which answers arrive, so it may be shorter than the
   * list of pages.
   */
  loads: LoadState[];
  feedback: TextKey | null;
};

/**
 * An empty `loads` puts every page back to waiting. Only the very first showing uses attempt 0; a
 * later list must pass a higher number, or late answers from the old pictures would count for the
 * new ones.
 */
const beginShowing = (key: string, index: number, attempt = 0): Showing => ({
  key,
  index,
  attempt,
  loads: [],
  feedback: null,
});

/** Pictures over the whole screen, to be drawn in a transparent, fading `AdaptiveModal`. */
export default function ZoomableImage({ images, initialIndex = 0, onClose }: Props) {
  const { t } = useTranslation();
  const insets = useSafeAreaInsets();
  // The larger inset serves both sides, so the bottom row stays centred when only one side has a
  // notch: insets of 44 and 0 give 60 left and right.
  const side = Math.max(insets.left, insets.right) + 16;

  const pages = images.slice(0, MAX_PAGES);
  // With three pages, an initial index of 7 becomes 2 and -1 becomes 0. The inner `Math.max` keeps
  // an empty list at 0 instead of -1.
  const startIndex = Math.min(Math.max(initialIndex, 0), Math.max(pages.length - 1, 0));
  // Compares by content, so a parent may pass a new array with the same addresses on each render
  // without sending the viewer back to its first page.
  const key = [startIndex, ...images].join('\0');
  const [showing, setShowing] = useState(() => beginShowing(key, startIndex));
  // Setting state during render makes React run the component again before it draws the children,
  // so the old page number is not shown with the new pictures. The key comparison ends the loop,
  // because the new state carries the current key.
  if (showing.key !== key) setShowing(beginShowing(key, startIndex, showing.attempt + 1));
  // Merges into the latest state rather than the rendered one, so a page turn and an export
  // message in the same tick both survive.
  const change = (changes: Partial<Showing>) => setShowing((now) => ({ ...now, ...changes }));
  const { index, attempt, loads, feedback } = showing;

  const strip = usePictureStrip({
    count: pages.length,
    startIndex,
    showing: key,
    // The strip settles the page first and this state follows; the dots therefore ask the strip to
    // turn and don't set `index` themselves.
    onPage: (next) => change({ index: next }),
    onClose,
  });
  // `running` names the export under way, "print" or "save", and is null when there is none.
  const { running, run } = usePictureExport((text) => change({ feedback: text }));

  // `attempt` is the one of the render that made the handler, `now.attempt` the current one. An
  // image of attempt 0 that answers after a retry finds 1 there and changes nothing. The array is
  // copied because React needs a new one to notice the change.
  const reportLoad = (page: number, result: LoadState) =>
    setShowing((now) =>
      now.attempt === attempt
        ? { ...now, loads: Object.assign([...now.loads], { [page]: result }) }
        : now,
    );
  // Clears only the shown page: `['loaded', 'failed']` on page 1 becomes `['loaded', undefined]`,
  // so the spinner replaces the button. The new attempt mounts the other images again too, but
  // they keep their earlier result until they answer.
  const retry = () =>
    change({ attempt: attempt + 1, loads: Object.assign([...loads], { [index]: undefined }) });

  // Asked at the moment of the press, so saving takes the page the gestures stand on, even if this
  // component has not rendered it yet.
  const shownIndex = strip.gestures.getIndex;
  // One export at a time, whichever button began it; an empty list leaves nothing to export.
  const isExportDisabled = running !== null || pages.length === 0;
  return (
    <View testID="zoomable-image" style={styles.root}>
      <Animated.View
        testID="zoomable-image-strip"
        {...strip.panHandlers}
        style={[styles.strip, { width: pages.length * strip.width }, strip.stripStyle]}
      >
        {pages.map((uri, page) => (
          <Animated.View
            key={page}
            testID={`zoomable-image-page-${page}`}
            pointerEvents="none" // a browser would drag the picture itself out of the page
            style={[styles.page, { width: strip.width }, page === index && strip.pictureStyle]}
          >
            <Image
              key={attempt}
              testID={`zoomable-image-photo-${page}`}
              source={{ uri }}
              contentFit="contain"
              cachePolicy="disk"
              onLoad={() => reportLoad(page, 'loaded')}
              onError={() => reportLoad(page, 'failed')}
              style={styles.picture}
            />
          </Animated.View>
        ))}
      </Animated.View>

      {pages.length > 0 && loads[index] === undefined && (
        <View pointerEvents="none" style={styles.middle}>
          <Spinner testID="zoomable-image-loading" color="#fff" />
        </View>
      )}
      {loads[index] === 'failed' && (
        <View pointerEvents="box-none" style={styles.middle}>
          <Pressable
            testID="zoomable-image-retry"
            role="button"
            aria-label={t('media.loadFailed')}
            onPress={retry}
            style={styles.retry}
          >
            <Text style={styles.text}>{t('media.loadFailed')}</Text>
          </Pressable>
        </View>
      )}
      {pages.length > 1 && (
        <View pointerEvents="none" style={[styles.counterRow, { top: insets.top + 16 }]}>
          <Text testID="zoomable-image-counter" aria-live="polite" style={styles.counter}>
            {index + 1}/{pages.length}
          </Text>
        </View>
      )}
      <Pressable
        testID="zoomable-image-close"
        role="button"
        aria-label={t('media.close')}
        hitSlop={12}
        onPress={onClose}
        style={[styles.close, { top: insets.top + 8, left: side }]}
      >
        <Text style={styles.closeMark}>×</Text>
      </Pressable>

      <View style={[styles.bottom, { bottom: insets.bottom + 22, left: side, right: side }]}>
        {pages.length > 1 && (
          <View role="tablist" style={styles.dots}>
            {pages.map((_, page) => (
              <Pressable
                key={page}
                testID={`zoomable-image-dot-${page}`}
                role="tab"
                aria-label={`${page + 1}/${pages.length}`}
                aria-selected={page === index}
                hitSlop={6} // up to the next one
                onPress={() => strip.gestures.turnTo(page)}
                style={[styles.dot, page === index && styles.shownDot]}
              />
            ))}
          </View>
        )}
        {feedback && (
          <Text testID="zoomable-image-feedback" role="alert" style={styles.text}>
            {t(feedback)}
          </Text>
        )}
        <View style={styles.actions}>
          <Pressable
            testID="zoomable-image-print"
            role="button"
            aria-label={t('media.print')}
            disabled={isExportDisabled}
            onPress={() => run('print', pages)}
            style={styles.action}
          >
            <Text style={styles.label}>
              {t(running === 'print' ? 'media.preparing' : 'media.print')}
            </Text>
          </Pressable>
          <Pressable
            testID="zoomable-image-save"
            role="button"
            aria-label={t('media.save')}
            disabled={isExportDisabled}
            onPress={() => run('save', pages.slice(shownIndex(), shownIndex() + 1))}
            style={styles.action}
          >
            <Text style={styles.label}>
              {t(running === 'save' ? 'media.saving' : 'media.save')}
            </Text>
          </Pressable>
        </View>
      </View>
    </View>
  );
}

// A zoomed picture may lie white behind the white words.
const readable = { textShadowColor: 'rgba(0,0,0,0.8)', textShadowRadius: 4 };

/**
 * The strip is as wide as all its pages together, so `overflow: 'hidden'` on the root is what cuts
 * off the neighbours of the shown page.
 */
const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: '#000', overflow: 'hidden' },
  strip: { flex: 1, flexDirection: 'row', ...ownTouches },
  page: { height: '100%' },
  picture: { flex: 1 },
  middle: { position: 'absolute', top: '50%', left: 0, right: 0, alignItems: 'center' },
  retry: { minHeight: minTouchTarget(), padding: 12, justifyContent: 'center' },
  text: { color: '#fff', textAlign: 'center', ...readable },
  counterRow: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  counter: {
    color: '#fff',
    fontSize: 13,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: 'rgba(0,0,0,0.4)',
  },
  close: {
    position: 'absolute',
    minWidth: 40,
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  closeMark: { color: '#fff', fontSize: 22, ...readable },
  bottom: { position: 'absolute', alignItems: 'center', gap: 20 },
  dots: { flexDirection: 'row', gap: 12 },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: '#fff' },
  shownDot: { backgroundColor: '#52C7F4' },
  actions: { width: '100%', flexDirection: 'row', justifyContent: 'space-evenly' },
  action: {
    minWidth: 80,
    minHeight: minTouchTarget(),
    padding: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { color: '#fff', fontSize: 15, ...readable },
});
