import { StyleSheet } from 'react-native';

import type { Theme } from './buildTheme';
import { useTheme } from './useTheme';

/**
 * Makes a hook that gives a component its styles, worked out once per theme for all its copies:
 *
 *   const useStyles = themedStyles(({ colors, spacing }) => ({
 *     card: { padding: spacing.lg, backgroundColor: colors.surface },
 *   }));
 */
export function themedStyles<Styles extends StyleSheet.NamedStyles<Styles>>(
  make: (theme: Theme) => Styles & StyleSheet.NamedStyles<Styles>,
): () => Styles {
  let latest: { theme: Theme; styles: Styles } | undefined;

  function stylesFor(theme: Theme): Styles {
    if (latest?.theme !== theme) latest = { theme, styles: StyleSheet.create<Styles>(make(theme)) };
    return latest.styles;
  }
  return function useStyles() {
    return stylesFor(useTheme());
  };
}
