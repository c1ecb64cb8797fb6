/*
 * Draws an Ant Design icon definition as native SVG: the children of its root node become paths in
 * the icon's own view box, filled with one colour.
 */
import type { AbstractNode, IconDefinition } from '@ant-design/icons-svg/lib/types';
import { Path } from 'react-native-svg';

import { IconSvg } from './IconSvg';

type Props = { icon: IconDefinition; size: number; color: string };

export function LineIcon({ icon, size, color }: Props) {
  const { attrs, children } = icon.icon as AbstractNode; // a function only for two-coloured icons
  return (
    <IconSvg width={size} height={size} viewBox={attrs.viewBox} fill={color}>
      {children?.map((path, index) => (
        <Path key={index} d={path.attrs.d} />
      ))}
    </IconSvg>
  );
}
