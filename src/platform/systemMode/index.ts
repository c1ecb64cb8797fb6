/*
 * Passes the chosen mode to React Native, with "system" turned into "unspecified".
 */
import { Appearance } from 'react-native';

import type { ChooseSystemMode } from './types';

export const chooseSystemMode: ChooseSystemMode = (mode) =>
  Appearance.setColorScheme(mode === 'system' ? 'unspecified' : mode);
