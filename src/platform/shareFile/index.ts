import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from 'react-native';

import type { FileSharing, ShareText } from './types';

export type * from './types';

export const fileSharing: FileSharing = {
  isAvailable: isAvailableAsync,
  share: ({ uri, mimeType, title }) => shareAsync(uri, { mimeType, dialogTitle: title }),
};

export const shareText: ShareText = async (message, title) => {
  const { action } = await Share.share({ message, title }, { dialogTitle: title });
  return action === Share.sharedAction;
};
