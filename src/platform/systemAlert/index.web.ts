// Of two variants with different extensions the bundler may take the phone's, so this stays ".ts".
export { systemAlert, SystemAlertHost } from './BrowserAlerts';
export type { AlertButton, SystemAlert } from './types';
