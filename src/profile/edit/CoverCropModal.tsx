/*
 * Lets a picture be dragged and pinched behind a fixed frame, and saves what the frame shows as a
 * JPEG. The gesture object holds zoom and offsets outside of React state: CropBody subscribes to
 * it for drawing, feeds it touches and frame sizes, and reads its snapshot once more on finishing.
 * That snapshot becomes a crop rectangle, the encoder saves it, and onDone receives the result.
 * Both buttons are disabled while encoding runs, and a failure is shown above them.
 */
import { useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { PanResponder, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { type EncodedPicture, openPicture } from '@/platform/pictureEncoder';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';
import { ownTouches } from '@/ui/media/ownTouches';
import { Spinner } from '@/ui/Spinner';

import { baseScale, cropFrame, cropRectFor, hasCropArea, type Size } from './coverCrop';
import { createCropGesture } from './createCropGesture';

/**
 * Limits the saved width: a crop 3000 wide is resized to 1200, one 900 wide is saved as it is,
 * since nothing gets enlarged.
 */
const MAX_WIDTH = 1200;

/**
 * The size has to be that of the picture at the uri: both the scale on the screen and the crop
 * rectangle are computed from it.
 */
export type CropSource = Size & { uri: string };

type Props = {
  /** The picture to cut; the window is open while there is one. */
  source: CropSource | undefined;
  onCancel: () => void;
  onDone: (cover: EncodedPicture) => void;
};

/** A picture behind a frame, to be dragged and pinched until the frame shows the cover. */
export function CoverCropModal({ source, ...answers }: Props) {
  // CropBody is keyed by the uri, so another picture starts with a gesture of its own and without
  // the error of the last one.
  const { t } = useTranslation();
  return (
    <AdaptiveModal
      animationType="fade"
      visible={source !== undefined}
      onRequestClose={answers.onCancel}
      aria-label={t('profile.coverImage')}
    >
      <View style={styles.screen}>
        {source && <CropBody key={source.uri} source={source} {...answers} />}
      </View>
    </AdaptiveModal>
  );
}

/**
 * Ties one gesture to one pan responder. The handlers talk to the gesture directly and read no
 * React state, so the pair can be made once and kept for as long as the picture is open.
 */
function createCrop(source: Size, frame: Size) {
  const gesture = createCropGesture(source, frame);
  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onMoveShouldSetPanResponder: () => true,
    onPanResponderGrant: gesture.start,
    // The touches go along with the distance dragged since the grant, because dx and dy alone
    // can't describe a pinch.
    onPanResponderMove: ({ nativeEvent }, { dx, dy }) => gesture.move(nativeEvent.touches, dx, dy),
  });
  return { gesture, panHandlers };
}

function CropBody({ source, onCancel, onDone }: Props & { source: CropSource }) {
  const { t } = useTranslation();
  const insets = useSafeAreaInsets();
  const frame = cropFrame(useWindowDimensions(), insets);
  // The initializer runs for the first drawing only. A new one each time would lose the zoom and
  // the offsets; later frame sizes reach the gesture through fit below.
  const [{ gesture, panHandlers }] = useState(() => createCrop(source, frame));
  const { zoom, tx, ty } = useSyncExternalStore(gesture.subscribe, gesture.getSnapshot);
  const encoding = useAction();
  const { width, height } = frame;
  // Source first, then frame, the order in which the three crop helpers get them. `as const` keeps
  // this a tuple of four, without which it couldn't be spread into their parameters.
  const sizes = [source.width, source.height, width, height] as const;
  // Runs before the screen is painted, so that a rotated or resized window doesn't flash with
  // offsets meant for the old frame. It depends on the two numbers, so a new frame object of the
  // same size changes nothing.
  useLayoutEffect(() => gesture.fit({ width, height }), [gesture, width, height]);

  const finish = () => {
    // Taken from the gesture at the moment of the press, not from the last drawing.
    const crop = cropRectFor(gesture.getSnapshot(), ...sizes);
    if (!crop || crop.width <= 0 || crop.height <= 0) return;
    void encoding.run(async () => {
      const picture = await openPicture(source.uri);
      // The picture is closed whether saving works or throws. `return await` matters here: a bare
      // return would run the finally block, and close the picture, before the saving is done.
      try {
        const resizeTo = crop.width > MAX_WIDTH ? { width: MAX_WIDTH } : undefined;
        return await picture.saveJpeg({ quality: 0.8, crop, resizeTo });
      } finally {
        picture.close();
      }
    }, onDone);
  };

  // Gives the size at zoom 1, and the gesture's zoom comes on top: a picture 2000 wide with a base
  // scale of 0.2 is laid out 400 wide and appears 800 wide at zoom 2. The translations stand
  // before the scale in the transform, so tx and ty are distances on the screen that the zoom
  // doesn't enlarge.
  const scale = baseScale(...sizes);
  return (
    <>
      <View testID="cover-crop-gesture" {...panHandlers} style={styles.stage}>
        <View
          testID="cover-crop-image"
          style={[
            styles.untouched,
            { width: source.width * scale, height: source.height * scale },
            { transform: [{ translateX: tx }, { translateY: ty }, { scale: zoom }] },
          ]}
        >
          <Image source={{ uri: source.uri }} contentFit="fill" style={styles.picture} />
        </View>
        <View style={styles.mask}>
          <View style={styles.shade} />
          <View style={styles.middle}>
            <View style={styles.shade} />
            <View testID="cover-crop-frame" style={[styles.frame, frame]} />
            <View style={styles.shade} />
          </View>
          <View style={[styles.shade, styles.below]}>
            <AppText preset="footnote" style={styles.hint}>
              {t('profile.coverCropHint')}
            </AppText>
          </View>
        </View>
      </View>
      {encoding.error !== undefined && (
        <AppText testID="cover-crop-error" role="alert" style={styles.error}>
          {t('profile.uploadFailed')}
        </AppText>
      )}
      <View style={[styles.bar, { paddingBottom: Math.max(insets.bottom, 16) }]}>
        <BarButton
          testID="cover-crop-cancel"
          label={t('common.cancel')}
          disabled={encoding.isBusy}
          onPress={onCancel}
        />
        <BarButton
          testID="cover-crop-done"
          label={t('profile.coverCropDone')}
          isBusy={encoding.isBusy}
          disabled={encoding.isBusy || !hasCropArea(...sizes)}
          onPress={finish}
        />
      </View>
    </>
  );
}

type BarButtonProps = {
  testID: string;
  label: string;
  isBusy?: boolean;
  disabled: boolean;
  onPress: () => void;
};

/**
 * The spinner takes the place of the text while busy; aria-label keeps the button's name for
 * screen readers meanwhile.
 */
const BarButton = ({ label, isBusy = false, ...button }: BarButtonProps) => (
  <Pressable
    {...button}
    role="button"
    aria-label={label}
    aria-busy={isBusy}
    style={[styles.button, button.disabled && styles.disabled]}
  >
    {isBusy ? (
      <Spinner color="#FFFFFF" />
    ) : (
      <AppText preset="headline" style={styles.text}>
        {label}
      </AppText>
    )}
  </Pressable>
);

const SHADE = 'rgba(0, 0, 0, 0.6)';

/**
 * Picture and mask take no pointer events, so that touches on them land on the stage, which has
 * the pan handlers. flexShrink 0 lets the picture be larger than the stage, whose overflow cuts it
 * off.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  stage: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    ...ownTouches,
  },
  untouched: { flexShrink: 0, pointerEvents: 'none' },
  picture: { width: '100%', height: '100%' },
  mask: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  shade: { flex: 1, backgroundColor: SHADE },
  middle: { flexDirection: 'row' },
  frame: { borderWidth: 1, borderColor: '#FFFFFF' },
  below: { alignItems: 'center' }, // as high as the shade above, so that the frame stays in the middle
  hint: { margin: 16, color: '#FFFFFF', textAlign: 'center' },
  error: { padding: 12, color: '#FF8A80', textAlign: 'center' },
  bar: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingTop: 8,
    paddingHorizontal: 16,
  },
  button: { minWidth: 72, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.5 },
  text: { color: '#FFFFFF' },
});
