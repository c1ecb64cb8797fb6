import { Image as ExpoImage, type ImageProps } from 'expo-image';
import { useEffect, useState } from 'react';

import { onRetryPictures } from './pictureRetries';

/**
 * Every picture but those of the dock. Without an `accessibilityLabel` it is decoration, which
 * screen readers pass over: a browser's would read out the address of one that says nothing. One that
 * couldn't be had is asked for again at the next pull.
 */
export function Image({ accessibilityLabel = '', onError, ...props }: ImageProps) {
  const [attempt, setAttempt] = useState({ number: 1, hasFailed: false });
  const { number, hasFailed } = attempt;
  useEffect(() => {
    if (!hasFailed) return;
    return onRetryPictures(() => setAttempt({ number: number + 1, hasFailed: false }));
  }, [number, hasFailed]);

  return (
    <ExpoImage
      key={number}
      // A row that a long list uses again must not show the former one's picture beside the new name.
      recyclingKey={addressOf(props.source)}
      {...props}
      accessibilityLabel={accessibilityLabel}
      onError={(event) => {
        setAttempt({ number, hasFailed: true });
        onError?.(event);
      }}
    />
  );
}

function addressOf(source: ImageProps['source']) {
  if (typeof source === 'string') return source;
  return source && typeof source === 'object' && 'uri' in source ? source.uri : undefined;
}
