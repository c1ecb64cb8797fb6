/*
 * Draws a row's icon in one size and the theme's text colour, hidden from screen readers, as the
 * row's words already name it.
 */
import type { ComponentProps } from 'react';

import { MaterialIcons } from '@/ui/iconGlyphs';
import { useTheme } from '@/ui/theme';

export type RowIconName = ComponentProps<typeof MaterialIcons>['name'];

export function RowIcon({ name }: { name: RowIconName }) {
  const { colors } = useTheme();
  return <MaterialIcons aria-hidden name={name} size={22} color={colors.text} />;
}
