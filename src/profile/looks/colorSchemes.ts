/*
 * Gives the colour schemes their labels and their grouping in the sheet. A new scheme needs a
 * label or the types fail, but nothing demands a place in a group, and without one the sheet won't
 * offer it.
 */
import type { TextKey } from '@/i18n';
import { BRAND_SCHEMES, type ColorScheme } from '@/ui/theme';

/**
 * The starting point for a custom colour as long as none is stored.
 */
export const DEFAULT_ACCENT = '#1D9BF0';

/**
 * Covers 'custom' too, since the settings row needs its label although no group lists it.
 */
export const schemeLabels: Record<ColorScheme, TextKey> = {
  black: 'profile.schemeBlack',
  blue: 'profile.schemeBlue',
  slate: 'profile.schemeSlate',
  custom: 'profile.schemeCustom',
  purple: 'profile.schemePurple',
  mint: 'profile.schemeMint',
  orange: 'profile.schemeOrange',
  green: 'profile.schemeGreen',
  rose: 'profile.schemeRose',
  teal: 'profile.schemeTeal',
  gold: 'profile.schemeGold',
  gray: 'profile.schemeGray',
  stone: 'profile.schemeStone',
  brown: 'profile.schemeBrown',
};

/** The custom scheme stands apart, below these. */
export const schemeGroups: readonly { label: TextKey; schemes: readonly ColorScheme[] }[] = [
  { label: 'profile.schemeCatBrand', schemes: BRAND_SCHEMES },
  { label: 'profile.schemeCatNeutral', schemes: ['gray', 'stone'] },
  { label: 'profile.schemeCatCool', schemes: ['purple', 'teal'] },
  { label: 'profile.schemeCatWarm', schemes: ['orange', 'rose', 'gold'] },
  { label: 'profile.schemeCatNature', schemes: ['mint', 'green', 'brown'] },
];
