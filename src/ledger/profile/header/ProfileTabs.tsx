/*
 * Draws the row of tabs on a profile and marks the current one and those that are closed to the
 * viewer. It only reports a press; the page decides what follows, and a tab with a lock can still
 * be pressed. All labels share one font size, found from the one that needs the smallest.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { LedgerUserProfile } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import { useFitFontSize } from '@/ui/useFitFontSize';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { isTabClosed, PROFILE_TABS, type ProfileTab, tabLabels } from '../profileTabs';

type Props = {
  profile: LedgerUserProfile;
  current: ProfileTab;
  /** The server has just refused the current tab. */
  isLocked: boolean;
  onSelect: (tab: ProfileTab) => void;
};

export function ProfileTabs({ profile, current, isLocked, onSelect }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { typography } = useTheme();
  const fitFontSize = useFitFontSize();
  const { width } = useAppViewport();
  // Leaves 8 of each tab's share free around the label: with three tabs on a width of 390, 390 / 3
  // - 8 = 122.
  const tabWidth = width / PROFILE_TABS.length - 8;
  const labels = PROFILE_TABS.map((tab) => t(tabLabels[tab]));
  // Fitting each label by itself would give neighbouring tabs different sizes, so the smallest
  // result counts for all.
  const fontSize = Math.min(
    ...labels.map((label) => fitFontSize(label, tabWidth, typography.subhead.fontSize)),
  );
  // A refusal isn't marked on one's own page, nor for a profile with silentEmpty set.
  const tellsLocks = profile.relation !== 'self' && !profile.silentEmpty;

  return (
    <View role="tablist" style={styles.row}>
      {PROFILE_TABS.map((tab, index) => {
        const isCurrent = tab === current;
        // Two sources: the profile tells beforehand which tabs are closed, while a refusal is
        // known only for the tab just asked for.
        const hasLock = isTabClosed(profile, tab) || (tellsLocks && isCurrent && isLocked);
        return (
          <Pressable
            key={tab}
            testID={`profile-tab-${tab}`}
            role="tab"
            aria-selected={isCurrent}
            onPress={() => onSelect(tab)}
            style={[styles.tab, isCurrent && styles.current]}
          >
            <AppText
              preset="subhead"
              style={[styles.label, { fontSize }, isCurrent && styles.currentLabel]}
            >
              {labels[index] + (hasLock ? ' 🔒' : '')}
            </AppText>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Each tab has the 2 wide border, transparent until it is current, so that choosing one doesn't
 * shift its label.
 */
const useStyles = themedStyles(({ colors, hairline }) => ({
  row: { flexDirection: 'row', borderBottomWidth: hairline, borderColor: colors.border },
  tab: {
    flex: 1,
    minHeight: minTouchTarget(),
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderColor: 'transparent',
  },
  current: { borderColor: colors.accent },
  label: { textAlign: 'center', color: colors.textMuted },
  currentLabel: { fontWeight: '600', color: colors.text },
}));
