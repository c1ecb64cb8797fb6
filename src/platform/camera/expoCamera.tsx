/*
 * Wraps expo-camera for permissions, codes in stored pictures and the live camera. In the browser,
 * `browserScanner` passes these on.
 */
import { Camera, CameraView } from 'expo-camera';
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';

import type { CameraPermission, QrCamera as Component, ReadQrPicture } from './types';

export const cameraPermission: CameraPermission = {
  isGranted: async () => (await Camera.getCameraPermissionsAsync()).granted,
  ask: async () => (await Camera.requestCameraPermissionsAsync()).granted,
};

export const readQrPicture: ReadQrPicture = async (uri) => {
  const [code] = await Camera.scanFromURLAsync(uri, ['qr']);
  // No code in the picture and a code with empty text both give `undefined`.
  return code?.data || undefined;
};

export const QrCamera: Component = ({ onText }) => {
  // In the browser the package goes on calling the first handler that it was given.
  const latest = useRef(onText);
  // Without a dependency list this runs after every render, so `latest` follows each new `onText`.
  useEffect(() => {
    latest.current = onText;
  });
  return (
    <CameraView
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={onText && (({ data }) => latest.current?.(data))}
      style={StyleSheet.absoluteFill}
    />
  );
};
