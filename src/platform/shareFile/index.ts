import { isAvailableAsync, shareAsync } from 'expo-sharing';

import type { FileSharing } from './types';

export type { FileSharing } from './types';

export const fileSharing: FileSharing = {
  isAvailable: isAvailableAsync,
  sharePdf: (uri) => shareAsync(uri, { mimeType: 'application/pdf', UTI: 'com.adobe.pdf' }),
};
