/*
 * Draws the top of the timeline: a nav bar with the viewer's avatar and a search button, and
 * beneath it a checkbox that limits the list to posts. The filter belongs to the parent: its value
 * comes down as `isPostsOnly`, and a press only reports the wanted value. The viewer's profile is
 * loaded here, independently of the timeline, so the rest of the header doesn't wait for it.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { openRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getConsumerProfile } from '@/services/api/profile';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { MaterialIcons } from '@/ui/iconGlyphs';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

type Props = { isPostsOnly: boolean; onPostsOnly: (isPostsOnly: boolean) => void };

export function TimelineHeader({ isPostsOnly, onPostsOnly }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <>
      <NavBar
        material="chrome"
        title={t('tabs.ledger')}
        leading={<OwnProfileButton />}
        trailing={
          <NavBarIconButton
            accessibilityLabel={t('ledger.searchTitle')}
            onPress={() => openRoute('/ledger-search')}
          >
            <AppIcon name="csa-search" size={20} color={colors.text} />
          </NavBarIconButton>
        }
      />
      <PostsOnly isChecked={isPostsOnly} onChange={onPostsOnly} />
    </>
  );
}

function OwnProfileButton() {
  const { t } = useTranslation();
  const profile = useLoaded(() => accepted(getConsumerProfile()), [], { onFocus: true });
  // Loading and failure look the same, with no button at all, because the route needs the `id`
  // that only the ready phase has.
  if (profile.phase !== 'ready') return null;
  // An empty nickname counts as missing too: `||` turns it into '?' for the avatar, where `??`
  // would leave the label blank.
  const { id, nickname, avatarUrl } = profile.data;
  return (
    <NavBarIconButton
      testID="ledger-timeline-my-profile"
      accessibilityLabel={t('profile.title')}
      onPress={() => openRoute('/ledger-profile', { userId: id })}
    >
      <Avatar circle size={28} label={nickname || '?'} imageUrl={avatarUrl} />
    </NavBarIconButton>
  );
}

function PostsOnly({
  isChecked,
  onChange,
}: {
  /**
   * Also the value that a press flips: while it is true, `onChange` gets false. The tick moves
   * only when the parent passes the new value back.
   */
  isChecked: boolean;
  onChange: Props['onPostsOnly'];
}) {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const styles = useStyles();
  return (
    <View testID="ledger-filter-row" style={styles.row}>
      <Pressable
        testID="ledger-posts-only"
        role="checkbox"
        aria-checked={isChecked}
        aria-label={t('ledger.postsOnly')}
        onPress={() => onChange(!isChecked)}
        style={styles.filter}
      >
        <View testID="ledger-posts-only-box" style={[styles.box, isChecked && styles.checkedBox]}>
          {isChecked && (
            <MaterialIcons aria-hidden name="check" size={14} color={buttons.primary.label.color} />
          )}
        </View>
        <AppText preset="footnote" style={[styles.label, isChecked && styles.checkedLabel]}>
          {t('ledger.postsOnly')}
        </AppText>
      </Pressable>
    </View>
  );
}

/**
 * The box is only 18 high, so the minimum touch height sits on `filter`, the pressable around both
 * box and label.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  row: { alignItems: 'flex-end', paddingHorizontal: spacing.xl },
  filter: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.sm,
  },
  box: {
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: colors.textTertiary,
  },
  checkedBox: { borderColor: colors.accent, backgroundColor: colors.accent },
  label: { color: colors.textMuted },
  checkedLabel: { color: colors.accentText },
}));
