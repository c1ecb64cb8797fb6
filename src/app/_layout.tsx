export { RootLayout as default } from '@/start/RootLayout';

/** Whatever link opened the app, the tabs lie below it. */
export const unstable_settings = { anchor: '(tabs)' };
