import { loadAsync } from 'expo-font';

import { iconFonts } from './iconFonts';
import type { PrepareFonts } from './types';

// The typeface is built into the app (see app.config.ts).
export const prepareFonts: PrepareFonts = () => {
  loadAsync('material', iconFonts.material).catch(() => {}); // each icon asks for its font again
};
