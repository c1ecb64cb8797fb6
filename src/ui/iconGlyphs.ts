import createIconSet from '@expo/vector-icons/createIconSet';

import { iconFonts } from '@/platform/fonts/iconFonts';

// The glyphs in use. The packages list 9000 of them, and every start of the app would read the lists;
// take the code of a new one from there (@expo/vector-icons/build/vendor/.../glyphmaps).
export const materialGlyphs = {
  'account-balance-wallet': 0xe850,
  apple: 0xea80,
  'call-made': 0xe0b2,
  'call-received': 0xe0b5,
  'chat-bubble': 0xe0ca,
  'chat-bubble-outline': 0xe0cb,
  'check-box': 0xe834,
  'check-box-outline-blank': 0xe835,
  'check-circle': 0xe86c,
  'check-circle-outline': 0xe92d,
  'cleaning-services': 0xf0ff,
  contacts: 0xe0ba,
  'crop-free': 0xe3c2,
  fingerprint: 0xe90d,
  fullscreen: 0xe5d0,
  'grid-view': 0xe9b0,
  'lock-outline': 0xe899,
  'mail-outline': 0xe0e1,
  message: 0xe0c9,
  person: 0xe7fd,
  'person-add-alt': 0xea4d,
  'person-outline': 0xe7ff,
  'qr-code-2': 0xe00a,
  'qr-code-scanner': 0xf206,
  'radio-button-unchecked': 0xe836,
  share: 0xe80d,
  'volume-off': 0xe04f,
  'volume-up': 0xe050,
};

export const communityGlyphs = { clock: 0xf0954 };

export const MaterialIcons = createIconSet(materialGlyphs, 'material', iconFonts.material);

export const CommunityIcons = createIconSet(
  communityGlyphs,
  'material-community',
  iconFonts['material-community'],
);
