import { Platform, type ViewStyle } from 'react-native';

/** For views that read touches themselves: a browser would scroll or zoom the page with them. */
export const ownTouches = Platform.select({
  web: { touchAction: 'none', userSelect: 'none' },
  default: {},
}) as ViewStyle;
