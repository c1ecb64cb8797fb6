import AntDesign from '@expo/vector-icons/AntDesign';
import createIconSet from '@expo/vector-icons/createIconSet';
import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import type { ComponentType } from 'react';
import { Svg } from 'react-native-svg';

import { drawnIcons } from './drawnIcons';
import { consumerTokens } from './staticTokens';

// One glyph is used, so the list of all 7000 stays out of the app.
const CommunityIcons = createIconSet(
  { clock: 0xf0954 },
  'material-community',
  require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/MaterialCommunityIcons.ttf'),
);

type IconFont = ComponentType<{
  name: string;
  size: number;
  color: string;
  'aria-hidden': boolean;
}>;
type Glyph = { Font: IconFont; name: string; sizeChange?: number };

const ant = (name: keyof typeof AntDesign.glyphMap, sizeChange?: number): Glyph => ({
  Font: AntDesign as IconFont,
  name,
  sizeChange,
});
const material = (name: keyof typeof MaterialIcons.glyphMap): Glyph => ({
  Font: MaterialIcons as IconFont,
  name,
});
const clock: Glyph = { Font: CommunityIcons as IconFont, name: 'clock', sizeChange: 3 };

const glyphs = {
  wallet: { outline: ant('wallet'), solid: material('account-balance-wallet') },
  history: { outline: ant('history', -2), solid: clock },
  scan: { outline: material('crop-free'), solid: material('qr-code-scanner') },
  messages: { outline: material('chat-bubble-outline'), solid: material('message') },
  profile: { outline: material('person-outline'), solid: material('person') },
  'chat-bubble': { outline: material('chat-bubble-outline'), solid: material('chat-bubble') },

  'qr-code': { outline: material('qr-code-2') },
  'person-add': { outline: material('person-add-alt') },
  contacts: { outline: material('contacts') },
  broom: { outline: material('cleaning-services') },
  'check-circle': { outline: material('check-circle-outline') },
  fingerprint: { outline: material('fingerprint') },
  grid: { outline: material('grid-view') },
  share: { outline: material('share') },
  'arrow-received': { outline: material('call-received') },
  'arrow-sent': { outline: material('call-made') },
  'chat-square': { outline: material('message') },

  edit: { outline: ant('edit') },
  checkmark: { outline: ant('check') },
  'arrow-down': { outline: ant('arrow-down') },
  'arrow-up': { outline: ant('arrow-up') },
  'arrow-left': { outline: ant('arrow-left') },
  'arrow-right': { outline: ant('arrow-right') },
  home: { outline: ant('home') },
  discover: { outline: ant('compass') },
  card: { outline: ant('credit-card') },
  gift: { outline: ant('gift') },
  tag: { outline: ant('tag') },
  ticket: { outline: ant('notification') },
  mail: { outline: ant('mail') },
  phone: { outline: ant('phone') },
  setting: { outline: ant('setting') },
  location: { outline: ant('environment') },
  swap: { outline: ant('swap') },
  safety: { outline: ant('safety') },
  lock: { outline: ant('lock') },
  logout: { outline: ant('logout') },
  bell: { outline: ant('bell') },
  shop: { outline: ant('shop') },
  calendar: { outline: ant('calendar') },
  copy: { outline: ant('copy') },
  trash: { outline: ant('delete') },
  search: { outline: ant('search') },
  'close-circle': { outline: ant('close-circle') },
  picture: { outline: ant('picture') },
  camera: { outline: ant('camera') },
  idcard: { outline: ant('idcard') },
} satisfies Record<string, { outline: Glyph; solid?: Glyph }>;

export type AppIconName = keyof typeof glyphs | keyof typeof drawnIcons;

export type AppIconProps = {
  name: AppIconName;
  size?: number;
  /** Dark ink unless you say otherwise, in a dark theme too. */
  color?: string;
  /** The solid form, where the icon has one. */
  filled?: boolean;
};

/** Icons only decorate: the control around them carries the label for screen readers. */
export default function AppIcon({
  name,
  size = 22,
  color = consumerTokens.colors.text,
  filled = false,
}: AppIconProps) {
  if (name in drawnIcons) {
    return (
      <Svg
        aria-hidden
        width={size}
        height={size}
        viewBox="0 0 24 24"
        fill="none"
        stroke={color}
        strokeWidth={1.5}
        strokeLinecap="square"
      >
        {drawnIcons[name as keyof typeof drawnIcons]({ color, filled })}
      </Svg>
    );
  }
  const forms: { outline: Glyph; solid?: Glyph } | undefined = glyphs[name as keyof typeof glyphs];
  const glyph = (filled && forms?.solid) || forms?.outline;
  if (!glyph) return null;
  const { Font, sizeChange = 0 } = glyph;
  return <Font aria-hidden name={glyph.name} size={size + sizeChange} color={color} />;
}
