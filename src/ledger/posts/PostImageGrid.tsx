/*
 * Shows up to nine pictures in rows of equal squares, or a lone picture in its own proportions.
 * The grid works out the sizes once from the available width and the number of shown pictures,
 * then hands them to the tiles. A lone picture starts as a square and takes its real shape when
 * the system has read its size.
 */
import { useEffect, useState } from 'react';
import {
  Image as SystemImage,
  Pressable,
  type PressableProps,
  StyleSheet,
  View,
} from 'react-native';

import { useTranslation } from '@/i18n';
import { useAppViewport } from '@/ui/AppWindow';
import { Image } from '@/ui/Image';

import { GRID_GAP, gridSizes, singleImageTileSize } from './gridSizes';

/**
 * Further pictures are dropped without a hint, and the spoken "1/9" counts the shown ones.
 */
const MAX_PICTURES = 9;

type Props = {
  images: readonly string[];
  testIDPrefix: string;
  /** Shown until a picture is there. */
  placeholderColor: string;
  onPressImage: (uri: string, index: number) => void;
  containerWidth?: number;
};

/** The pictures of a post as square tiles; a lone one is shown whole. */
export function PostImageGrid({
  images,
  testIDPrefix,
  placeholderColor,
  onPressImage,
  containerWidth,
}: Props) {
  const { t } = useTranslation();
  const viewport = useAppViewport();
  const shown = images.slice(0, MAX_PICTURES);
  // With five pictures in a width of 300, a tile is (300 - 12) / 3 = 96 and the grid 300 wide;
  // with four it is 96 * 2 + 6 = 198, which makes the row wrap after two.
  const { width, tile } = gridSizes(containerWidth ?? viewport.width - 32, shown.length);

  return (
    <View testID={`${testIDPrefix}-grid`} style={[styles.grid, { width }]}>
      {shown.map((uri, index) => {
        const props: TileProps = {
          uri,
          color: placeholderColor,
          testID: `${testIDPrefix}-${index}`,
          'aria-label': `${t('media.viewImage')} ${index + 1}/${shown.length}`,
          onPress: () => onPressImage(uri, index),
        };
        // The `uri` as key makes another lone picture start again as a square. Among several, the
        // index is the key because the same address may occur twice.
        return shown.length === 1 ? (
          <SingleImageTile key={uri} {...props} width={width} />
        ) : (
          <Tile key={index} {...props} width={tile} height={tile} />
        );
      })}
    </View>
  );
}

type TileProps = PressableProps & { uri: string; color: string };

function SingleImageTile({ width, ...tile }: TileProps & { width: number }) {
  const { uri } = tile;
  const [aspect, setAspect] = useState(1);
  useEffect(() => {
    // An answer that arrives after unmounting or for an earlier `uri` must not set the shape.
    let isShown = true;
    SystemImage.getSize(
      uri,
      (naturalWidth, naturalHeight) => {
        const isKnown = naturalWidth > 0 && naturalHeight > 0;
        if (isShown && isKnown) setAspect(naturalWidth / naturalHeight);
      },
      () => {}, // the tile stays a square
    );
    return () => {
      isShown = false;
    };
  }, [uri]);
  // At width 300 and aspect 0.5 the height is limited to 390, so the tile becomes 195 wide.
  return <Tile {...tile} {...singleImageTileSize(width, aspect)} isWhole />;
}

type Size = { width: number; height: number };

const Tile = ({
  uri,
  color,
  width,
  height,
  isWhole,
  ...press
}: TileProps & Size & { isWhole?: boolean }) => (
  <Pressable
    role="button"
    {...press}
    style={[styles.tile, { width, height, backgroundColor: color }]}
  >
    <Image
      source={{ uri }}
      contentFit={isWhole ? 'contain' : 'cover'}
      style={StyleSheet.absoluteFill}
    />
  </Pressable>
);

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GRID_GAP },
  tile: { borderRadius: 8, overflow: 'hidden' },
});
