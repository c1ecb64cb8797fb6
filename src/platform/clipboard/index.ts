import * as Clipboard from 'expo-clipboard';

export const clipboard = {
  readText: () => Clipboard.getStringAsync(),
  /** Fails where the browser refuses. */
  writeText: async (text: string) => {
    if (!(await Clipboard.setStringAsync(text))) throw new Error('The clipboard took no text');
  },
};
