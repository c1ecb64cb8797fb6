/*
 * Draws an icon by its app-wide name, whichever set it comes from. The sets are tried in a fixed
 * order: the solid glyph if `filled` asks for one, the special case of `history`, then line icons,
 * Material glyphs and drawn icons. The first match wins, so a name that stands in two sets is
 * drawn from the earlier one.
 */
import { drawnIcons } from './drawnIcons';
import { CommunityIcons, MaterialIcons, type materialGlyphs } from './iconGlyphs';
import { IconSvg } from './IconSvg';
import { LineIcon } from './LineIcon';
import { lineIcons } from './lineIcons';
import { consumerTokens } from './staticTokens';

type MaterialGlyph = keyof typeof materialGlyphs;

/**
 * `satisfies` checks each glyph name but keeps the exact keys, from which `AppIconName` is built.
 * A type annotation with `Record<string, …>` would widen them to any string.
 */
const materialIcons = {
  'arrow-received': 'call-received',
  'arrow-sent': 'call-made',
  broom: 'cleaning-services',
  'chat-bubble': 'chat-bubble-outline',
  'chat-square': 'message',
  'check-circle': 'check-circle-outline',
  contacts: 'contacts',
  fingerprint: 'fingerprint',
  grid: 'grid-view',
  messages: 'chat-bubble-outline',
  paste: 'content-paste',
  'person-add': 'person-add-alt',
  profile: 'person-outline',
  'qr-code': 'qr-code-2',
  scan: 'crop-free',
  share: 'share',
} satisfies Record<string, MaterialGlyph>;

/**
 * Names missing here ignore this step when `filled` is set and go on to the sets below.
 */
const solidIcons: Partial<Record<AppIconName, MaterialGlyph>> = {
  'chat-bubble': 'chat-bubble',
  messages: 'message',
  profile: 'person',
  scan: 'qr-code-scanner',
  wallet: 'account-balance-wallet',
};

export type AppIconName =
  keyof typeof materialIcons | keyof typeof lineIcons | keyof typeof drawnIcons;

type AppIconProps = {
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
  const solid = filled ? solidIcons[name] : undefined;
  if (solid) return <MaterialIcons aria-hidden name={solid} size={size} color={color} />;
  if (name === 'history') {
    // The two clocks come from different sets: these sizes make them look alike.
    return filled ? (
      <CommunityIcons aria-hidden name="clock" size={size + 3} color={color} />
    ) : (
      <LineIcon icon={lineIcons.history} size={size - 2} color={color} />
    );
  }
  // `has` also narrows `name`, without which the lookup in the set wouldn't type-check.
  if (has(lineIcons, name)) return <LineIcon icon={lineIcons[name]} size={size} color={color} />;
  if (has(materialIcons, name)) {
    return <MaterialIcons aria-hidden name={materialIcons[name]} size={size} color={color} />;
  }
  // Reached by a name outside `AppIconName` only at run time; it draws nothing instead of calling
  // undefined.
  if (!has(drawnIcons, name)) return null;
  return (
    <IconSvg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      stroke={color}
      strokeWidth={1.5}
      strokeLinecap="square"
    >
      {drawnIcons[name]({ color, filled })}
    </IconSvg>
  );
}

const has = <Icons extends object>(icons: Icons, name: PropertyKey): name is keyof Icons =>
  name in icons;
