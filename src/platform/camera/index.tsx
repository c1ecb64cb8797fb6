export { cameraPermission, QrCamera, readQrPicture } from './expoCamera';
