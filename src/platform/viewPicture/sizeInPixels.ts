import type { View } from 'react-native';

/** The package scales only to a whole size, and leaves the picture alone without one. */
export const sizeInPixels = (view: View, width: number | undefined) =>
  new Promise<{ width?: number; height?: number }>((resolve) => {
    if (width === undefined) return resolve({});
    view.measure((_x, _y, drawnWidth, drawnHeight) =>
      resolve({ width, height: Math.round((width * drawnHeight) / drawnWidth) }),
    );
  });
