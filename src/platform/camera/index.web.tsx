/*
 * Puts off loading the camera package and the QR decoder until a permission, a picture or the
 * camera is first wanted.
 */
import { lazy, Suspense } from 'react';

import type { CameraPermission, QrCamera as Component, ReadQrPicture } from './types';

/**
 * Repeated imports share one module, so each caller may load it.
 */
const loadScanner = () => import('./browserScanner');

export const cameraPermission: CameraPermission = {
  isGranted: async () => (await loadScanner()).cameraPermission.isGranted(),
  ask: async () => (await loadScanner()).cameraPermission.ask(),
};

export const readQrPicture: ReadQrPicture = async (uri) => (await loadScanner()).readQrPicture(uri);

const LoadedCamera = lazy(async () => ({ default: (await loadScanner()).QrCamera }));

/**
 * Without a fallback, nothing is drawn while the scanner loads.
 */
export const QrCamera: Component = (props) => (
  <Suspense>
    <LoadedCamera {...props} />
  </Suspense>
);
