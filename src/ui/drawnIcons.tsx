/*
 * Maps icon names to functions that return the SVG shapes of each drawing, without the `Svg`
 * around them. Stroke colour and width are mostly left out here, so they have to come from the
 * element the shapes are put into. Drawings that have a filled state use the options; the others
 * ignore them. `satisfies` checks every entry and still keeps the exact names as keys.
 */
import type { ReactNode } from 'react';
import { Circle, Path, Rect } from 'react-native-svg';

type Drawing = (options: { color: string; filled: boolean }) => ReactNode;

/**
 * This outline is used twice in a filled bubble: once as a line, and once joined with the dots as
 * an area.
 */
const bubble = 'M2.5 3h19v14H9l-3.5 3.5V17h-3z';
/**
 * Three squares 1.5 wide, centred at 7, 12 and 17. They are painted when the bubble is empty and
 * cut out when it is filled.
 */
const dots = 'M6.25 9.25h1.5v1.5h-1.5z M11.25 9.25h1.5v1.5h-1.5z M16.25 9.25h1.5v1.5h-1.5z';

/** Icons that no font has, on a field of 24 by 24. Lines have the icon's colour; nothing is filled. */
export const drawnIcons = {
  'bcm-download': () => <Path d="M12 4v10.5M7.5 10.5L12 15l4.5-4.5M3.5 15v5h17v-5" />,
  'csg-send': () => <Path d="M21 3L14.5 21l-4-7.5L3 9.5zM10.5 13.5l4-4" />,
  'daq-task': () => (
    <>
      <Path strokeLinecap="butt" d="M8 4H4v18h16V4h-4" />
      <Rect x="8" y="2" width="8" height="4" />
      <Path d="M10 12h4M10 16h4" />
    </>
  ),
  'dkp-wallet': ({ color, filled }) => (
    <>
      <Path fill={filled ? color : 'none'} d="M3 7h16a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H3z" />
      <Path d="M18.5 3H5a2 2 0 0 0-2 2v2M16 14h1" />
    </>
  ),
  'aqo-chat-message': ({ color, filled }) => (
    <>
      <Path d={bubble} />
      <Path
        stroke="none"
        fill={color}
        fillRule="evenodd" // the dots are holes in a filled bubble
        d={filled ? `${bubble} ${dots}` : dots}
      />
    </>
  ),
  'csa-search': () => (
    <>
      <Circle cx="10.5" cy="10.5" r="7.5" />
      <Path d="M15.8 15.8l5.3 5.3" />
    </>
  ),
  'bph-gift': () => (
    <>
      <Rect x="2" y="7" width="20" height="14" />
      <Circle cx="9" cy="4" r="3" />
      <Circle cx="15" cy="4" r="3" />
      <Path d="M2 15h20M8.5 10.5L12 7l3.5 3.5" />
    </>
  ),
  'dgq-user-business': ({ color, filled }) => (
    <>
      <Circle cx="12" cy="7.5" r="4.5" fill={filled ? color : 'none'} />
      <Path fill={filled ? color : 'none'} d="M3 21v-2a4 4 0 0 1 4-4h10a4 4 0 0 1 4 4v2z" />
      <Path d="M9.5 15l2.5 3.5 2.5-3.5" />
    </>
  ),
} satisfies Record<string, Drawing>;
