import { useAppViewport } from './AppWindow';
import { fitFontSize } from './fitFontSize';

/**
 * `fitFontSize` for texts on the screen, which also grow with the size that the phone is set to. A text
 * with a `maxFontSizeMultiplier` names it here, too.
 */
export function useFitFontSize(maxGrowth = Infinity): typeof fitFontSize {
  const growth = Math.min(useAppViewport().fontScale, maxGrowth);
  return (text, width, fontSize) => fitFontSize(text, width / growth, fontSize);
}
