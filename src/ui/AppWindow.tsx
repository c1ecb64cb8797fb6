import { createContext, type PropsWithChildren, useContext, useMemo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useTheme } from './theme';

export const APP_CONTENT_MAX_WIDTH = 840;
export const FORM_CONTENT_MAX_WIDTH = 560;

type Viewport = ReturnType<typeof useWindowDimensions>;

const ViewportContext = createContext<Viewport | null>(null);

/** The space that a screen really has: the window's, as wide as the app's frame in it. */
export function useAppViewport(): Viewport {
  const window = useWindowDimensions();
  return useContext(ViewportContext) ?? window;
}

export function appWindowGeometry(windowWidth: number, limit = APP_CONTENT_MAX_WIDTH) {
  const width = Math.min(windowWidth, limit);
  return { width, gutter: (windowWidth - width) / 2 };
}

type Props = PropsWithChildren<{
  /** For forms, whose lines read badly when long. */
  compact?: boolean;
  /** For the camera: no frame at all. */
  fullBleed?: boolean;
}>;

/** The frame around every screen: the whole window of a phone, a column in the middle of a wide one. */
export function AppWindow({ compact = false, fullBleed = false, children }: Props) {
  const { colors } = useTheme();
  const window = useWindowDimensions();
  const limit = compact ? FORM_CONTENT_MAX_WIDTH : APP_CONTENT_MAX_WIDTH;
  const { width } = appWindowGeometry(window.width, fullBleed ? window.width : limit);
  const viewport = useMemo(() => ({ ...window, width }), [window, width]);

  return (
    <View testID="app-window-backdrop" style={[styles.backdrop, { backgroundColor: colors.bg }]}>
      <View testID="app-window-content" style={[styles.content, { width }]}>
        <ViewportContext value={viewport}>{children}</ViewportContext>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center' },
  content: { flex: 1, overflow: 'hidden' },
});
