/*
 * Shows the chosen colour scheme in a settings row and opens the sheet that changes it. Pressing
 * the row stores the preferences of that moment; this copy both opens the sheet and gives it the
 * look to return to on cancel, and closing clears it.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { ListRow } from '@/ui/ListGroup';
import { SCHEME_ACCENTS, type ThemePrefs, useTheme, useThemePrefs } from '@/ui/theme';

import { RowIcon } from '../me/RowIcon';
import { ColorSchemeSheet } from './ColorSchemeSheet';
import { schemeLabels } from './colorSchemes';

export function ColorSchemeRow() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const prefs = useThemePrefs();
  const { colorScheme, customAccent } = prefs;
  // One state for two facts, so the sheet can't be open without a look to go back to.
  const [former, setFormer] = useState<ThemePrefs>();

  // A custom accent may stay stored while another scheme is chosen, so it counts only under
  // 'custom'. Without one, the dot takes the accent of the scheme and the subtitle is the label
  // alone.
  const accent = colorScheme === 'custom' ? customAccent : undefined;
  const label = t(schemeLabels[colorScheme]);
  const dot = {
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 1,
    borderColor: colors.borderStrong,
  };
  return (
    <>
      <ListRow
        leadingIcon={<RowIcon name="palette" />}
        title={t('profile.themeColor')}
        subtitle={accent ? `${label} · ${accent.toUpperCase()}` : label}
        accessory={{
          kind: 'chevron',
          before: (
            <View style={[dot, { backgroundColor: accent ?? SCHEME_ACCENTS[colorScheme] }]} />
          ),
        }}
        onPress={() => setFormer(prefs)}
      />
      <ColorSchemeSheet former={former} onClose={() => setFormer(undefined)} />
    </>
  );
}
