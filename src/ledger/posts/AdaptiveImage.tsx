/*
 * Shows one picture in a frame that takes the picture's proportions. It starts with the remembered
 * shape of the uri, or a square, and corrects itself once the picture has loaded and its size is
 * known. That shape is remembered too, so a later mount can begin with the right frame and needn't
 * jump.
 */
import type { ImageLoadEventData, ImageProps } from 'expo-image';
import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { useAppViewport } from '@/ui/AppWindow';
import { Image } from '@/ui/Image';
import { MEDIA_MAX_WIDTH } from '@/ui/media';

import { knownShape, rememberShape } from './pictureShapes';

/** The longer side of a lone picture, as a share of the width that there is. */
const SINGLE_IMAGE_MAX_SIDE_RATIO = 2 / 3;

type Props = Omit<ImageProps, 'source' | 'style' | 'onLoad'> & {
  uri: string;
  /** Of the frame; may set another size. */
  style?: StyleProp<ViewStyle>;
  containerWidth?: number;
  onLoad?: (event: ImageLoadEventData) => void;
};

/** One picture in a frame of its own shape. */
export const AdaptiveImage = (props: Props) => <UriImage key={props.uri} {...props} />;

/**
 * The longer side is fixed and the other follows. At a width of 300, if the maximum allows it,
 * side is 200: aspect 2 gives 200 by 100, aspect 0.5 gives 100 by 200.
 */
function adaptiveFrame(containerWidth: number, aspect: number) {
  const side = Math.round(Math.min(containerWidth, MEDIA_MAX_WIDTH) * SINGLE_IMAGE_MAX_SIDE_RATIO);
  return aspect >= 1
    ? { width: side, height: side / aspect }
    : { width: side * aspect, height: side };
}

function UriImage({ uri, style, containerWidth, onLoad, ...image }: Props) {
  const viewport = useAppViewport();
  // Read once per mount; the key on the uri makes another picture start afresh.
  const [aspect, setAspect] = useState(() => knownShape(uri) ?? 1);
  const frame = adaptiveFrame(containerWidth ?? viewport.width - 32, aspect);

  return (
    <View testID="adaptive-image-frame" style={[styles.frame, frame, style]}>
      <Image
        contentFit="cover"
        {...image}
        source={{ uri }}
        onLoad={(event) => {
          // Without a usable shape the frame stays as it is.
          const shape = rememberShape(uri, event.source.width, event.source.height);
          if (shape !== undefined) setAspect(shape);
          onLoad?.(event);
        }}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
