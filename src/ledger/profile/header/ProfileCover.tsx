/*
 * Draws the top of a profile: the cover picture, or a plain area without one, with round buttons
 * laid over it. The layers depend on their order: picture, scrim, the owner's edit area, then the
 * buttons, which must come last to take their own presses. The list's scroll value is passed on to
 * the picture, which is given the same height as the frame. Callers put further buttons at the end
 * of the row as children.
 */
import type { ReactNode } from 'react';
import { type Animated, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { goBackOr, openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { useAppViewport } from '@/ui/AppWindow';
import { StretchyCoverImage } from '@/ui/StretchyCoverImage';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget, touchTargetFrame } from '@/ui/touchTarget';

/**
 * Distance from the safe area's top to the buttons, so they stay below a status bar or notch.
 */
const BUTTON_TOP = 12;
const SPACE_BELOW_BUTTONS = 48; // the avatar reaches into the lower half of it

type Props = {
  coverUrl?: string | null;
  /**
   * Makes the whole cover pressable and leads to editing the profile; for other people's pages no
   * such area is mounted.
   */
  isOwn: boolean;
  scrollY: Animated.Value;
  /** `CoverButton`s at its end. */
  children: ReactNode;
};

/** The picture on top of somebody's page, and the controls that lie on it. */
export function ProfileCover({ coverUrl, isOwn, scrollY, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { top } = useSafeAreaInsets();
  const { width } = useAppViewport();
  const buttonTop = top + BUTTON_TOP;
  // A third of the width, but never too low for the buttons and the avatar. With a width of 390, a
  // top inset of 47 and a touch target of 44, the picture would get 130, but 59 + 44 + 48 = 151
  // wins. At a width of 900, 300 wins.
  const height = Math.max(width / 3, buttonTop + minTouchTarget() + SPACE_BELOW_BUTTONS);

  return (
    <View testID="profile-cover" style={[styles.cover, { height }]}>
      {coverUrl ? (
        <>
          <StretchyCoverImage
            testID="profile-cover-image"
            uri={coverUrl}
            scrollY={scrollY}
            coverHeight={height}
          />
          <View style={styles.scrim} />
        </>
      ) : null}
      {isOwn && (
        <Pressable
          testID="profile-cover-edit"
          role="button"
          aria-label={t('ledger.editCover')}
          onPress={() => openRoute('/edit-profile', { edit: '1' })}
          style={StyleSheet.absoluteFill}
        />
      )}
      <View style={[styles.buttons, { top: buttonTop }]}>
        <CoverButton
          testID="profile-back"
          label={t('common.back')}
          onPress={() => goBackOr('/(tabs)/ledger')}
        >
          <AppIcon name="arrow-left" color="#fff" />
        </CoverButton>
        <View style={styles.end}>{children}</View>
      </View>
    </View>
  );
}

type CoverButtonProps = {
  testID: string;
  label: string;
  /**
   * Blocks presses only; the style doesn't change, so a caller that wants a dimmed button must do
   * it in the children.
   */
  disabled?: boolean;
  onPress: () => void;
  children: ReactNode;
};

/** A dark disc, so that it shows on any picture. */
export function CoverButton({ testID, label, disabled, onPress, children }: CoverButtonProps) {
  // Called here too, since the button is also used on its own by other parts of the header.
  const styles = useStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

/**
 * Pointer events matter as much as looks here. The scrim takes none, and 'box-none' makes the
 * button row itself transparent to touches while its buttons still get them, so a press between
 * them reaches the edit area below.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  cover: { backgroundColor: colors.border },
  scrim: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0,0,0,0.25)', pointerEvents: 'none' },
  buttons: {
    position: 'absolute',
    left: spacing.lg,
    right: spacing.lg,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  end: { flexDirection: 'row', gap: spacing.sm },
  button: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: minTouchTarget() / 2,
    backgroundColor: 'rgba(0,0,0,0.45)',
  },
  pressed: { opacity: 0.6 },
}));
