/*
 * Shows whether the app is light, dark or follows the system, and offers these modes in a dialog.
 * A choice goes straight to the theme preferences, from which the subtitle and the tick are read
 * again.
 */
import { type TextKey, useTranslation } from '@/i18n';
import AppDialog from '@/ui/AppDialog';
import { ListRow } from '@/ui/ListGroup';
import { setThemeMode, type ThemeMode, useThemePrefs } from '@/ui/theme';
import { useDialog } from '@/ui/useDialog';

import { RowIcon } from '../me/RowIcon';

/**
 * The order here is the order in the dialog. The Record type demands a label for every ThemeMode,
 * so a new mode can't be forgotten.
 */
const modes: Record<ThemeMode, TextKey> = {
  light: 'profile.themeLight',
  dark: 'profile.themeDark',
  system: 'profile.themeSystem',
};

export function ThemeModeRow() {
  const { t } = useTranslation();
  const { mode } = useThemePrefs();
  const { show, dialogProps } = useDialog();

  const choose = () =>
    show(t('profile.themeMode'), undefined, [
      ...Object.entries(modes).map(([key, label]) => ({
        text: key === mode ? `${t(label)} ✓` : t(label),
        // Object.entries widens the keys to string; the cast holds because modes has no keys but
        // theme modes.
        onPress: () => setThemeMode(key as ThemeMode),
      })),
      { text: t('common.cancel'), style: 'cancel' },
    ]);

  return (
    <>
      <ListRow
        leadingIcon={<RowIcon name="brightness-6" />}
        title={t('profile.themeMode')}
        subtitle={t(modes[mode])}
        onPress={choose}
      />
      <AppDialog {...dialogProps} />
    </>
  );
}
