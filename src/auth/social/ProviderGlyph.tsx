/*
 * Draws the small sign of a sign-in provider. The glyphs are hidden from screen readers, so the
 * control around them has to carry the name.
 */
import { Path, Svg } from 'react-native-svg';

import { MaterialIcons } from '@/ui/iconGlyphs';

import type { SocialProvider } from './capabilities';

export function ProviderGlyph({ provider, color }: { provider: SocialProvider; color: string }) {
  // The one glyph that takes the caller's colour, and so follows the theme; the others have fixed
  // colours.
  if (provider === 'apple')
    return <MaterialIcons aria-hidden name="apple" size={20} color={color} />;
  if (provider === 'facebook') {
    return (
      <Svg aria-hidden width={18} height={18} viewBox="0 0 24 24" fill="#1877F2">
        <Path d="M24 12a12 12 0 1 0-13.900 11.900v-8.400H7.100V12h3V9.400c0-3 1.800-4.700 4.500-4.700 1.300 0 2.700.2 2.700.2v3h-1.500c-1.500 0-2 .9-2 1.900V12h3.400l-.5 3.500h-2.800v8.400A12 12 0 0 0 24 12Z" />
      </Svg>
    );
  }
  // Whatever is neither apple nor facebook ends here. A provider added to SocialProvider needs its
  // own branch above, or it gets this four-coloured sign.
  return (
    <Svg aria-hidden width={18} height={18} viewBox="0 0 18 18">
      <Path
        fill="#4285F4"
        d="M17.600 9.200c0-.6-.1-1.200-.2-1.800H9v3.500h4.800a4.100 4.100 0 0 1-1.800 2.700v2.200h2.900a8.800 8.800 0 0 0 2.700-6.600Z"
      />
      <Path
        fill="#34A853"
        d="M9 18c2.400 0 4.500-.8 6-2.200l-3-2.200a5.400 5.400 0 0 1-8-2.900H1V13A9 9 0 0 0 9 18Z"
      />
      <Path fill="#FBBC05" d="M4 10.700a5.400 5.400 0 0 1 0-3.400V5H1a9 9 0 0 0 0 8l3-2.300Z" />
      <Path
        fill="#EA4335"
        d="M9 3.600c1.300 0 2.500.5 3.400 1.300L15 2.300A9 9 0 0 0 1 5l3 2.300a5.400 5.400 0 0 1 5-3.700Z"
      />
    </Svg>
  );
}
