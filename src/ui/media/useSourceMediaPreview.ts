import { useFocusEffect } from 'expo-router';
import { useCallback, useLayoutEffect, useState, useSyncExternalStore } from 'react';

import { createMediaPreview, type PreviewInput } from './preview/createMediaPreview';
import { closeFullscreenVideo, openFullscreenVideo } from './video/fullscreenVideoStore';

export type { PreviewMediaSource } from './preview/createMediaPreview';

/**
 * Opens the pictures and videos of a list full screen, until the screen is left. While `preview` is
 * there, draw `ZoomableImage` with it. Bind taps to an entry with `bind(key)`.
 */
export function useSourceMediaPreview({ routeKey, sources }: PreviewInput) {
  const [core] = useState(() => createMediaPreview({ openFullscreenVideo, closeFullscreenVideo }));
  const preview = useSyncExternalStore(core.subscribe, core.getSnapshot);
  useLayoutEffect(() => core.follow({ routeKey, sources }), [core, routeKey, sources]);
  useFocusEffect(useCallback(() => core.close, [core]));
  return { preview, bind: core.bind, close: core.close };
}
