/*
 * Describes the scales a user can change and computes their steps. Each entry joins a label and
 * limits with the way to read and write the preference, so rows and the reset can treat them
 * alike. A scale of 1 is the default.
 */
import type { TextKey } from '@/i18n';
import { setFontScale, setRadiusScale, setSpacingScale, type ThemePrefs } from '@/ui/theme';

export type SizeScale = {
  key: 'font' | 'radius' | 'spacing';
  label: TextKey;
  min: number;
  max: number;
  read: (prefs: ThemePrefs) => number;
  set: (scale: number) => void;
};

export const sizeScales: readonly SizeScale[] = [
  {
    key: 'font',
    label: 'profile.appearanceFontSize',
    min: 0.85,
    max: 1.2,
    read: ({ fontScale }) => fontScale,
    set: setFontScale,
  },
  {
    key: 'radius',
    label: 'profile.appearanceRadius',
    min: 0.7,
    max: 1.3,
    read: ({ radiusScale }) => radiusScale,
    set: setRadiusScale,
  },
  {
    key: 'spacing',
    label: 'profile.appearanceSpacing',
    min: 0.85,
    max: 1.2,
    read: ({ spacingScale }) => spacingScale,
    set: setSpacingScale,
  },
];

/**
 * A twentieth, shown as 5%.
 */
const STEP = 0.05;

/** One step up or down, within the limits that the app offers; a stored scale may lie beyond them. */
export function stepScale(scale: number, step: 1 | -1, { min, max }: { min: number; max: number }) {
  // Rounding to hundredths removes the floating point remainder: 1.1 + 0.05 is 1.1500000000000001
  // and becomes 1.15. Without it, remainders would add up and a return to exactly 1 could fail.
  const next = Math.round((scale + step * STEP) * 100) / 100;
  return Math.min(max, Math.max(min, next));
}
