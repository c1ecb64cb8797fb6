import { type ComponentProps, lazy, Suspense } from 'react';
import { View } from 'react-native';
import type { default as Drawing } from 'react-native-qrcode-svg';

const LoadedDrawing = lazy(() => import('react-native-qrcode-svg'));

// Wanted by several screens, the package would otherwise load before the first one.
export const QrDrawing = (props: ComponentProps<typeof Drawing>) => (
  <Suspense fallback={<View aria-busy />}>
    <LoadedDrawing {...props} />
  </Suspense>
);
