import { lazy, Suspense } from 'react';

import type { CameraPermission, QrCamera as Component } from './types';

const loadScanner = () => import('./browserScanner');

export const cameraPermission: CameraPermission = {
  isGranted: async () => (await loadScanner()).cameraPermission.isGranted(),
  ask: async () => (await loadScanner()).cameraPermission.ask(),
};

const LoadedCamera = lazy(async () => ({ default: (await loadScanner()).QrCamera }));

export const QrCamera: Component = (props) => (
  <Suspense>
    <LoadedCamera {...props} />
  </Suspense>
);
