import { Inter_300Light } from '@expo-google-fonts/inter/300Light';
import { Inter_400Regular } from '@expo-google-fonts/inter/400Regular';
import { Inter_500Medium } from '@expo-google-fonts/inter/500Medium';
import { Inter_600SemiBold } from '@expo-google-fonts/inter/600SemiBold';
import { Inter_700Bold } from '@expo-google-fonts/inter/700Bold';
import { Inter_800ExtraBold } from '@expo-google-fonts/inter/800ExtraBold';
import { Asset } from 'expo-asset';

import { iconFonts } from './iconFonts';
import type { PrepareFonts } from './types';

const fonts: Record<string, number> = {
  Inter_300Light,
  Inter_400Regular,
  Inter_500Medium,
  Inter_600SemiBold,
  Inter_700Bold,
  Inter_800ExtraBold,
  ...iconFonts,
};

// Any screen has texts in these. The browser fetches the other fonts when they are first drawn with.
const wantedAtOnce = ['Inter_400Regular', 'Inter_600SemiBold'];

export const prepareFonts: PrepareFonts = () => {
  const style = document.createElement('style');
  style.id = 'expo-generated-fonts'; // icons look here before they load their font by themselves
  style.textContent = Object.entries(fonts)
    .map(([family, file]) => {
      const source = `url("${Asset.fromModule(file).uri}")`;
      // Each file serves every weight that is asked of it: the browser mustn't thicken a bold one.
      return `@font-face{font-family:"${family}";src:${source};font-weight:100 900;font-display:block}`;
    })
    .join('');
  document.head.append(style);
  for (const family of wantedAtOnce) document.fonts.load(`1em ${family}`).catch(() => {});
};
