/*
 * Lays out the parts of a post one below the other: text, pictures, video, link card and entity
 * card. A part that the post lacks leaves nothing behind, not even an empty view. The component
 * keeps no state of its own; taps on pictures and the video go to the caller's callbacks, while
 * the link and entity cards open their targets themselves. The caller's test IDs do more than name
 * things, since one of them also decides how a lone picture is drawn.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { PostVideoPlayer, type VideoToOpen } from '@/ui/media';
import { themedStyles, useTheme } from '@/ui/theme';

import type { ShownPost } from '../records/favoriteActivityPost';
import { postEntity } from '../records/postEntity';
import { AdaptiveImage } from './AdaptiveImage';
import { ExpandableText } from './ExpandableText';
import { LedgerEntityCard } from './LedgerEntityCard';
import { PostImageGrid } from './PostImageGrid';
import { PostLinkCard } from './PostLinkCard';

export type PostTestIDs = {
  text?: string;
  /** Of a lone picture; without it, that one is a tile like the others. */
  singleImage?: string;
  /** The number of the picture follows. */
  imagePrefix: string;
  media?: string;
  videoPrefix: string;
  link: string;
  entity: string;
};

type Props = {
  post: ShownPost;
  testIDs: PostTestIDs;
  /** The width for pictures. */
  width?: number;
  /** Colour of the link card, which stands out from what is around the post. */
  linkBackground: string;
  /**
   * The index counts from 0 in the post's own list; the grid shows that list from its start, so
   * its indexes fit as well.
   */
  onOpenImage: (index: number) => void;
  /** Without it the video opens by itself. */
  onOpenVideo?: (video: VideoToOpen) => void;
};

/** What a post says and shows, in the one order that all screens keep. */
export function PostContent(props: Props) {
  const { post, testIDs, width, linkBackground, onOpenImage, onOpenVideo } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { text, video, linkUrl } = post;
  // A post without a list of pictures is treated like one with an empty list.
  const images = post.images ?? [];
  const [firstImage] = images;
  // The whole post goes in, and an empty result means no card.
  const entity = postEntity(post);
  // One picture with a `singleImage` ID gets the adaptive frame; one picture without that ID goes
  // to the grid, which has its own way to show it whole. Two or more go to the grid in either
  // case.
  const isFramed = images.length === 1 && testIDs.singleImage !== undefined;

  return (
    <>
      {text ? (
        <View testID={testIDs.text}>
          <ExpandableText text={text} linkColor={colors.accent} />
        </View>
      ) : null}
      {isFramed && firstImage !== undefined && (
        <Pressable
          testID={testIDs.singleImage}
          role="button"
          aria-label={t('media.viewImage')}
          onPress={() => onOpenImage(0)}
          style={styles.singleImage}
        >
          <AdaptiveImage uri={firstImage} containerWidth={width} style={styles.imageFrame} />
        </Pressable>
      )}
      {!isFramed && images.length > 0 && (
        <PostImageGrid
          images={images}
          testIDPrefix={testIDs.imagePrefix}
          placeholderColor={colors.border}
          containerWidth={width}
          onPressImage={(_uri, index) => onOpenImage(index)}
        />
      )}
      {video && (
        <View testID={testIDs.media}>
          <PostVideoPlayer
            video={video}
            testIDPrefix={testIDs.videoPrefix}
            placeholderColor={colors.border}
            onOpen={onOpenVideo}
          />
        </View>
      )}
      {linkUrl ? (
        <PostLinkCard
          testID={testIDs.link}
          url={linkUrl}
          title={post.linkTitle}
          imageUrl={post.linkImageUrl}
          backgroundColor={linkBackground}
          titleColor={colors.text}
          subColor={colors.textMuted}
        />
      ) : null}
      {entity && <LedgerEntityCard testID={testIDs.entity} entity={entity} />}
    </>
  );
}

/**
 * `flex-start` keeps the pressable area as wide as the picture instead of stretching it across the
 * post.
 */
const useStyles = themedStyles(({ colors }) => ({
  singleImage: { alignSelf: 'flex-start' },
  imageFrame: { borderRadius: 8, backgroundColor: colors.border },
}));
