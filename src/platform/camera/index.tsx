export { cameraPermission, QrCamera } from './expoCamera';
