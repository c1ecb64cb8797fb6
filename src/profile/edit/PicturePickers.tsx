/*
 * Draws the two buttons of the profile form that start the choice of a picture, one for the cover
 * and one for the avatar. Neither holds state or uploads anything: the parent passes the current
 * url and whether an upload is running, and learns of a press through onPress. During an upload
 * the button is disabled and marked busy, and its caption says so.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { Image } from '@/ui/Image';
import { themedStyles, useTheme } from '@/ui/theme';

import { COVER_ASPECT } from './coverCrop';

/**
 * An empty url stands for no picture and brings up an icon instead. isUploading blocks the press,
 * so no second choice starts from the same button while the first is under way.
 */
type Props = { url: string; isUploading: boolean; onPress: () => void };

/**
 * The preview lies inside the button, so a press on the picture starts a new choice. The caption
 * sits on a dark strip of its own to stay readable over a light picture.
 */
export function CoverPicker({ url, isUploading, onPress }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      testID="edit-cover-picker"
      role="button"
      aria-label={t('profile.coverImage')}
      aria-busy={isUploading}
      disabled={isUploading}
      onPress={onPress}
      style={[styles.frame, styles.cover]}
    >
      {url ? (
        <Image testID="edit-cover-preview" source={url} contentFit="cover" style={styles.whole} />
      ) : (
        <MaterialIcons aria-hidden name="add-photo-alternate" size={28} color={colors.accent} />
      )}
      <View style={styles.strip}>
        <AppText preset="caption" aria-live="polite" style={styles.stripText}>
          {t(isUploading ? 'profile.uploadingAvatar' : 'profile.coverImageHint')}
        </AppText>
      </View>
    </Pressable>
  );
}

/**
 * Here the preview stands beside the button and doesn't react to a press. The icon for a missing
 * picture has the same 56 points as the preview, so the row keeps its layout when a picture
 * arrives.
 */
export function AvatarPicker({ url, isUploading, onPress }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.avatarRow}>
      <Pressable
        testID="edit-avatar-picker"
        role="button"
        aria-label={t('profile.profilePicture')}
        aria-busy={isUploading}
        disabled={isUploading}
        onPress={onPress}
        style={[styles.frame, styles.upload]}
      >
        <MaterialIcons aria-hidden name="add-a-photo" size={20} color={colors.accent} />
        <AppText preset="subhead" aria-live="polite" style={styles.uploadText}>
          {t(isUploading ? 'profile.uploadingAvatar' : 'profile.clickToUpload')}
        </AppText>
      </Pressable>
      {url ? (
        <Image testID="edit-avatar-preview" source={url} contentFit="cover" style={styles.avatar} />
      ) : (
        <MaterialIcons aria-hidden name="account-circle" size={56} color={colors.textTertiary} />
      )}
    </View>
  );
}

/**
 * The cover's height follows from its width through aspectRatio, so the button has its full size
 * before a picture is loaded. Its overflow cuts preview and strip to the rounded corners. The
 * avatar's radius of 28 is half of its 56 points, which makes it a circle.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  cover: { width: '100%', aspectRatio: COVER_ASPECT, overflow: 'hidden' },
  whole: { width: '100%', height: '100%' },
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    padding: 6,
    backgroundColor: 'rgba(0, 0, 0, 0.75)',
  },
  stripText: { color: '#FFFFFF', textAlign: 'center' },
  avatarRow: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  upload: {
    flex: 1,
    flexDirection: 'row',
    minHeight: 56,
    gap: spacing.sm,
    padding: spacing.md,
  },
  uploadText: { flexShrink: 1 },
  avatar: { width: 56, height: 56, borderRadius: 28 },
}));
