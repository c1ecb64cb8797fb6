import type { ComponentType } from 'react';

export type CameraPermission = {
  isGranted(): Promise<boolean>;
  /** Shows the system's question. Whoever has refused for good isn't asked any more. */
  ask(): Promise<boolean>;
};

export type QrCameraProps = {
  /** Gets the text of each QR code in sight, again and again. Without it none is looked for. */
  onText?: (text: string) => void;
};

/** The live picture of the back camera; it fills its container. The camera runs while it is drawn. */
export type QrCamera = ComponentType<QrCameraProps>;

/** The text of the QR code in a picture of this device, if there is one. */
export type ReadQrPicture = (uri: string) => Promise<string | undefined>;
