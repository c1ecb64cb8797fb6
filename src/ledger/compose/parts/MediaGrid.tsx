/*
 * Lays out the chosen pictures as squares, followed by tiles that add pictures, a video or a link.
 * Everything that belongs to the post goes into the draft through the composer, including which
 * picker is at work; only the picture shown large is local state. A tile goes away when its kind
 * is full or taken, and is dimmed when it can't be used at the moment.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { Image } from '@/ui/Image';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { canAddImages, canAddVideo, type Draft, MAX_IMAGES } from '../draft/draft';
import { pickImages, pickVideo } from '../media/pickMedia';
import type { AttachmentProps } from './Attachments';
import { ImageView } from './ImageView';
import { RemoveButton } from './RemoveButton';

/** The chosen pictures, and the ways to add more to the post. */
export function MediaGrid({ composer, draft, isEditable }: AttachmentProps) {
  const { t } = useTranslation();
  const { accent } = useTheme().colors;
  const styles = useStyles();
  // The address of the picture shown large, or null when none is. It stays out of the draft
  // because looking at a picture changes nothing in the post.
  const [shownUri, setShownUri] = useState<string | null>(null);
  const { images, video, picking, link } = draft;

  // Goes by position and not by address, since the same picture may be there twice: removing
  // position 1 from a, b, a leaves a, a.
  const removeImage = (position: number) =>
    composer.change((now) => ({
      ...now,
      images: now.images.filter((_, index) => index !== position),
    }));
  // Keeps the typed text, so closing the field and opening it again loses nothing.
  const toggleLinkField = () =>
    composer.change((now) => ({
      ...now,
      linkField: { ...now.linkField, isOpen: !now.linkField.isOpen },
    }));
  // Kept in the draft, so whoever reads the draft can tell that a picker is at work; null means
  // none.
  const setPicking = (kind: Draft['picking']) =>
    composer.change((now) => ({ ...now, picking: kind }));

  // Marks the picker as busy, waits for it, and clears the mark after success and failure alike.
  // The pickers get the composer itself and return nothing that is used here.
  async function pick(kind: 'images' | 'video') {
    setPicking(kind);
    try {
      await (kind === 'images' ? pickImages(composer) : pickVideo(composer));
    } catch (error) {
      // The error ends here, because the tile's onPress doesn't wait for the promise and nobody
      // else would handle it.
      composer.showFailure(t('profile.uploadFailed'), error);
    }
    setPicking(null);
  }

  return (
    <View style={styles.grid}>
      {images.map(({ uri }, position) => (
        <View key={`${position} ${uri}`}>
          <Pressable
            testID={`compose-img-${position}`}
            role="button"
            aria-label={t('ledger.composeImages')}
            onPress={() => setShownUri(uri)}
          >
            <Image source={{ uri }} contentFit="cover" style={styles.square} />
          </Pressable>
          <View style={styles.remove}>
            <RemoveButton
              testID={`compose-img-remove-${position}`}
              badgeTestID={`compose-img-remove-badge-${position}`}
              aria-label={t('common.delete')}
              disabled={!isEditable}
              onPress={() => removeImage(position)}
            />
          </View>
        </View>
      ))}
      {images.length < MAX_IMAGES && (
        <AddTile
          testID="compose-add-image"
          label={t('ledger.composeImages')}
          icon={<AppIcon name="picture" size={24} color={accent} />}
          isDisabled={!isEditable || !canAddImages(draft)}
          isBusy={picking === 'images'}
          onPress={() => pick('images')}
        />
      )}
      {!video && (
        <AddTile
          testID="compose-add-video"
          label={t('ledger.composeVideo')}
          icon={<AppIcon name="camera" size={24} color={accent} />}
          isDisabled={!isEditable || !canAddVideo(draft)}
          isBusy={picking === 'video'}
          onPress={() => pick('video')}
        />
      )}
      {!link && (
        <AddTile
          testID="compose-add-link"
          label={t('ledger.composeLink')}
          icon={<MaterialIcons aria-hidden name="link" size={24} color={accent} />}
          isDisabled={!isEditable}
          onPress={toggleLinkField}
        />
      )}
      <ImageView uri={shownUri} onClose={() => setShownUri(null)} />
    </View>
  );
}

/**
 * What the three tiles differ in; their look is the same.
 */
type TileProps = {
  testID: string;
  label: string;
  icon: ReactNode;
  /**
   * Blocks the tap and dims the tile. Being busy does neither by itself.
   */
  isDisabled: boolean;
  /**
   * Left out by the link tile, which just opens or closes a field and has nothing to wait for.
   */
  isBusy?: boolean;
  onPress: () => void;
};

/**
 * Draws one dashed tile of the same size as a picture, so both line up in the grid. While busy, a
 * spinner as large as the icon takes its place and the label doesn't move.
 */
function AddTile({ testID, label, icon, isDisabled, isBusy, onPress }: TileProps) {
  const { accent } = useTheme().colors;
  const styles = useStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      disabled={isDisabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.square,
        styles.tile,
        pressed && styles.pressed,
        isDisabled && styles.dimmed,
      ]}
    >
      {isBusy ? <Spinner size={24} color={accent} /> : icon}
      <AppText preset="caption" numberOfLines={1} style={styles.tileLabel}>
        {label}
      </AppText>
    </Pressable>
  );
}

/**
 * Four squares of 84 with three gaps of 6 need a width of 354; a fifth would need 444. The remove
 * button hangs 12 over the corner, so that its small badge, centred in a larger touch target, sits
 * near the edge of the picture.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 }, // four fit beside each other
  square: { width: 84, height: 84, borderRadius: radius.md },
  remove: { position: 'absolute', top: -12, right: -12 },
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    backgroundColor: colors.surface,
  },
  tileLabel: { color: colors.textMuted },
  pressed: { opacity: 0.6 },
  dimmed: { opacity: 0.4 },
}));
