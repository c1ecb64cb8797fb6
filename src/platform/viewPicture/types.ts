import type { View } from 'react-native';

/**
 * Draws a view as it stands on the screen into a PNG, and gives the address of the file; whoever asked
 * deletes it (`temporaryFiles`). The view needs `collapsable={false}`, or Android may not have it. Browsers
 * turn shadows inside of it into grey bars.
 */
export type TakeViewPicture = (view: View, options?: { widthPx?: number }) => Promise<string>;
