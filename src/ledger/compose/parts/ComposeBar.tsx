/*
 * Draws the top bar of the compose screen, with a button to close it on one side and one to
 * publish or save on the other. It keeps no state: the caller says what is possible and gets the
 * press through `onPublish`. While publishing runs, closing is disabled and a spinner takes the
 * place of the label.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { AppText } from '@/ui/AppText';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

type Props = {
  isEdit: boolean;
  isPublishing: boolean;
  /**
   * Alone decides whether the button can be pressed; `isPublishing` only marks it as busy and
   * changes its look.
   */
  canPublish: boolean;
  onPublish: () => void;
};

export function ComposeBar({ isEdit, isPublishing, canPublish, onPublish }: Props) {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const styles = useStyles();
  // Also read out as the button's name, which therefore stays the same while the spinner hides the
  // visible text.
  const label = t(isEdit ? 'ledger.composeSave' : 'ledger.publish');
  // During publishing the label turns invisible but keeps its room, so the pill doesn't change its
  // width. The pill is faint only when there is nothing to publish, not while it is busy.
  return (
    <View testID="compose-toolbar">
      <NavBar
        title={t(isEdit ? 'ledger.composeEditTitle' : 'ledger.composeTitle')}
        leading={
          <NavBarIconButton
            testID="compose-close"
            accessibilityLabel={t('common.cancel')}
            disabled={isPublishing}
            onPress={goBack}
          >
            <AppText preset="section" style={isPublishing && styles.faint}>
              ✕
            </AppText>
          </NavBarIconButton>
        }
        trailing={
          <Pressable
            testID="compose-publish"
            role="button"
            aria-label={label}
            aria-busy={isPublishing}
            disabled={!canPublish}
            onPress={onPublish}
            style={({ pressed }) => [styles.publish, pressed && styles.pressed]}
          >
            <View style={[styles.pill, !canPublish && !isPublishing && styles.faint]}>
              <AppText preset="button" style={[styles.label, isPublishing && styles.invisible]}>
                {label}
              </AppText>
              {isPublishing && (
                <Spinner size="small" color={buttons.primary.label.color} style={styles.spinner} />
              )}
            </View>
          </Pressable>
        }
      />
    </View>
  );
}

/**
 * The spinner is positioned absolutely to lie over the hidden label instead of beside it. The pill
 * is at least 34 high, while the pressable around it takes its own minimum height from
 * `minTouchTarget`.
 */
const useStyles = themedStyles(({ colors, radius, spacing, buttons }) => ({
  // Taller than what is drawn, for the finger.
  publish: { minHeight: minTouchTarget(), justifyContent: 'center' },
  pill: {
    minHeight: 34,
    minWidth: 64,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.lg,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  label: { color: buttons.primary.label.color },
  invisible: { opacity: 0 },
  spinner: { position: 'absolute' },
  pressed: { opacity: 0.8 },
  faint: { opacity: 0.4 },
}));
