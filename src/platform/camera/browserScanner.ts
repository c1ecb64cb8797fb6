import { QrDetector } from './QrDetector';

export { cameraPermission, QrCamera, readQrPicture } from './expoCamera';

// The camera package reads codes with the browser's own detector. Many browsers have none, and the
// package would fetch one from a foreign server.
Object.assign(globalThis, { BarcodeDetector: QrDetector });
