import { Platform, type ViewStyle } from 'react-native';

/** For views that read touches themselves: a browser would scroll or zoom the page with them. */
export const ownTouches = Platform.select({
  web: { touchAction: 'none', userSelect: 'none' },
  default: {},
}) as ViewStyle;

/** For views that read swipes to the side: a browser goes on scrolling them up and down. */
export const sidewaysTouches = Platform.select({
  web: { touchAction: 'pan-y' },
  default: {},
}) as ViewStyle;
