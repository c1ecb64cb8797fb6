import { useAppViewport } from './AppWindow';
import { fitFontSize } from './fitFontSize';

/** `fitFontSize` for texts on the screen, which also grow with the size that the phone is set to. */
export function useFitFontSize(): typeof fitFontSize {
  const { fontScale } = useAppViewport();
  return (text, width, fontSize) => fitFontSize(text, width / fontScale, fontSize);
}
