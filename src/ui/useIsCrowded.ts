import { useAppViewport } from './AppWindow';
import { useTheme } from './theme';

/** Whether the text is so large, or the window so narrow, that things side by side would break words. */
export function useIsCrowded(): boolean {
  const { width, fontScale } = useAppViewport();
  return width < 22 * useTheme().typography.body.fontSize * fontScale;
}
