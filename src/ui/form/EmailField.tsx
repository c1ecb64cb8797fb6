/*
 * Wraps FormField for e-mail input: a caller can override autoComplete, which stands before the
 * spread, but not the keyboard, capitalisation, correction and icon set after it.
 */
import type { ComponentProps } from 'react';

import { MaterialIcons } from '../iconGlyphs';

import { FormField } from './FormField';

type Props = Omit<ComponentProps<typeof FormField>, 'icon'> & { hasIcon?: boolean };

export const EmailField = ({ hasIcon = true, ...field }: Props) => (
  <FormField
    autoComplete="email"
    {...field}
    inputMode="email"
    autoCapitalize="none"
    autoCorrect={false}
    icon={
      hasIcon
        ? (color) => <MaterialIcons aria-hidden name="mail-outline" size={20} color={color} />
        : undefined
    }
  />
);
