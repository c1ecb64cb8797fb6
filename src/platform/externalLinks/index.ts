import { Linking } from 'react-native';

/** Opens a web page or a telephone number outside of the app. */
export const openExternalLink = async (url: string): Promise<void> => {
  await Linking.openURL(url);
};
