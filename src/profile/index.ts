export { installedAppVersion } from './installedAppVersion';
