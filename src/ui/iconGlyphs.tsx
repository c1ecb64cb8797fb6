/*
 * Builds two icon components from short tables of glyph codes and the fonts in iconFonts. Each
 * table goes through createGlyphs, which makes an icon set for one font family and wraps it in a
 * box of fixed size. The keys of a table are carried along as a type, so the names that an icon
 * accepts follow from the table.
 */
import createIconSet from '@expo/vector-icons/createIconSet';
import type { ComponentProps } from 'react';
import { View } from 'react-native';

import { iconFonts } from '@/platform/fonts/iconFonts';

// The glyphs in use. The packages list 9000 of them, and every start of the app would read the lists;
// take the code of a new one from there (@expo/vector-icons/build/vendor/.../glyphmaps).
export const materialGlyphs = {
  'account-balance-wallet': 0xe850,
  'account-circle': 0xe853,
  'add-a-photo': 0xe439,
  'add-photo-alternate': 0xe43e,
  apple: 0xea80,
  'arrow-back': 0xe5c4,
  'brightness-6': 0xe3ab,
  'call-made': 0xe0b2,
  'call-received': 0xe0b5,
  'card-giftcard': 0xe8f6,
  'card-membership': 0xe8f7,
  'chat-bubble': 0xe0ca,
  'chat-bubble-outline': 0xe0cb,
  check: 0xe5ca,
  'check-box': 0xe834,
  'check-box-outline-blank': 0xe835,
  'check-circle': 0xe86c,
  'check-circle-outline': 0xe92d,
  'chevron-right': 0xe5cc,
  'cleaning-services': 0xf0ff,
  close: 0xe5cd,
  contacts: 0xe0ba,
  'content-paste': 0xe14f,
  'crop-free': 0xe3c2,
  'delete-outline': 0xe92e,
  edit: 0xe3c9,
  error: 0xe000,
  fingerprint: 0xe90d,
  forum: 0xe0bf,
  fullscreen: 0xe5d0,
  'grid-view': 0xe9b0,
  help: 0xe887,
  'help-outline': 0xe8fd,
  info: 0xe88e,
  'keyboard-arrow-down': 0xe313,
  'keyboard-arrow-up': 0xe316,
  language: 0xe894,
  link: 0xe157,
  'location-on': 0xe0c8,
  'lock-outline': 0xe899,
  'mail-outline': 0xe0e1,
  'manage-accounts': 0xf02e,
  message: 0xe0c9,
  'open-in-new': 0xe89e,
  palette: 0xe40a,
  person: 0xe7fd,
  'person-add': 0xe7fe,
  'person-add-alt': 0xea4d,
  'person-outline': 0xe7ff,
  photo: 0xe410,
  'qr-code': 0xef6b,
  'qr-code-2': 0xe00a,
  'qr-code-scanner': 0xf206,
  'radio-button-unchecked': 0xe836,
  'receipt-long': 0xef6e,
  search: 0xe8b6,
  security: 0xe32a,
  share: 0xe80d,
  tune: 0xe429,
  videocam: 0xe04b,
  'volume-off': 0xe04f,
  'volume-up': 0xe050,
};

/**
 * This code lies beyond 0xffff, so as text it takes two UTF-16 units: String.fromCodePoint keeps
 * it whole, while String.fromCharCode would cut it short.
 */
export const communityGlyphs = { clock: 0xf0954 };

/**
 * One argument gives both the family's name and its entry in iconFonts, so the two can't come
 * apart. Call this at module level, as below: each call makes a new component type, and one made
 * during a render would mount its icons afresh every time.
 */
function createGlyphs<Name extends string>(
  glyphs: Record<Name, number>,
  family: keyof typeof iconFonts,
) {
  const Glyph = createIconSet(glyphs, family, iconFonts[family]);
  // The size is required here because the box around the glyph takes its width and height from it.
  type Props = ComponentProps<typeof Glyph> & { size: number };

  /** Its font may come later than the page, and what stands beside it mustn't jump. */
  return function GlyphIcon({ size, ...glyph }: Props) {
    // With a size of 20 the box is 20 by 20 whether or not the glyph can be drawn yet, and
    // flexShrink keeps a tight row from squeezing it.
    return (
      <View style={{ width: size, height: size, flexShrink: 0 }}>
        <Glyph {...glyph} size={size} />
      </View>
    );
  };
}

export const MaterialIcons = createGlyphs(materialGlyphs, 'material');
export const CommunityIcons = createGlyphs(communityGlyphs, 'material-community');
