import { Image as ExpoImage, type ImageProps } from 'expo-image';

/**
 * Every picture but those of the dock. Without an `accessibilityLabel` it is decoration, which
 * screen readers pass over: a browser's would read out the address of one that says nothing.
 */
export function Image({ accessibilityLabel = '', ...props }: ImageProps) {
  return <ExpoImage {...props} accessibilityLabel={accessibilityLabel} />;
}
