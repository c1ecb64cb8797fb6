import { Image as ExpoImage, type ImageProps } from 'expo-image';

/**
 * Every picture but those of the dock. Without an `accessibilityLabel` it is decoration, which
 * screen readers pass over: a browser's would read out the address of one that says nothing.
 */
export function Image({ accessibilityLabel = '', ...props }: ImageProps) {
  return (
    <ExpoImage
      // A row that a long list uses again must not show the former one's picture beside the new name.
      recyclingKey={addressOf(props.source)}
      {...props}
      accessibilityLabel={accessibilityLabel}
    />
  );
}

function addressOf(source: ImageProps['source']) {
  if (typeof source === 'string') return source;
  return source && typeof source === 'object' && 'uri' in source ? source.uri : undefined;
}
