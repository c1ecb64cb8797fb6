/*
 * Draws the rows of the account list: one for each saved account, which acts as a radio button,
 * and one for an action such as adding an account. Both share the same frame, so they line up in a
 * list. The rows keep no state; selection comes in as props and a press goes back out through a
 * callback.
 */
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { AuthUser } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { themedStyles, useTheme } from '@/ui/theme';

import { accountInitial, accountTitle } from './accountSwitching';

type Props = {
  account: AuthUser;
  /**
   * The account in use now, marked by a badge; it need not be the selected one.
   */
  isCurrent: boolean;
  /**
   * The account picked in the list. After picking B while A is in use, B shows the check and A
   * keeps the badge.
   */
  isSelected: boolean;
  /**
   * Gets the public ID, the same value by which the list compares its accounts.
   */
  onSelect: (publicId: string) => void;
};

/**
 * The circle icon and the avatar are hidden from screen readers, as the role, aria-checked and the
 * texts already say what they show.
 */
export function AccountRow({ account, isCurrent, isSelected, onSelect }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      onPress={() => onSelect(account.publicId)}
      style={[styles.row, isSelected && styles.selected]}
    >
      <MaterialIcons
        aria-hidden
        name={isSelected ? 'check-circle' : 'radio-button-unchecked'}
        size={22}
        color={isSelected ? colors.accent : colors.textMuted}
      />
      <View aria-hidden style={[styles.avatar, isSelected && styles.onSelected]}>
        <AppText preset="headline" style={styles.initial}>
          {accountInitial(account)}
        </AppText>
      </View>
      <View style={styles.words}>
        <View style={styles.titleLine}>
          <AppText preset="headline" numberOfLines={1} style={styles.title}>
            {accountTitle(account)}
          </AppText>
          {isCurrent && (
            <AppText preset="caption" style={[styles.badge, isSelected && styles.onSelected]}>
              {t('profile.currentAccount')}
            </AppText>
          )}
        </View>
        <AppText preset="caption" numberOfLines={1} style={styles.subtitle}>
          {t('profile.accountIdInline', { id: account.publicId })}
        </AppText>
      </View>
    </Pressable>
  );
}

/**
 * The icon arrives as a finished element, so the caller picks its size and colour.
 */
type ActionProps = { icon: ReactNode; label: string; onPress: () => void };

/**
 * A plain button, without the radio role, because it stands outside the choice of accounts.
 */
export function ActionRow({ icon, label, onPress }: ActionProps) {
  const styles = useStyles();
  return (
    <Pressable role="button" onPress={onPress} style={styles.row}>
      {icon}
      <AppText preset="headline" style={styles.action}>
        {label}
      </AppText>
    </Pressable>
  );
}

/**
 * In the words column, minWidth 0 together with flex 1 lets long names and IDs shrink and be cut
 * to one line instead of pushing the row wider; flexShrink 0 keeps the badge whole, and it wraps
 * below a long title.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 64,
    gap: spacing.md,
    padding: spacing.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  selected: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  /** The soft accent would vanish on a row of the same colour. */
  onSelected: { backgroundColor: colors.surface },
  avatar: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  initial: { color: colors.accentText },
  words: { flex: 1, minWidth: 0, gap: 2 },
  titleLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  title: { flexShrink: 1 },
  badge: {
    flexShrink: 0,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: radius.pill,
    overflow: 'hidden',
    color: colors.accentText,
    backgroundColor: colors.accentSoft,
  },
  subtitle: { color: colors.textMuted },
  action: { color: colors.accentText },
}));
