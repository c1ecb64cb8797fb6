import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';

import { isCurrentServerEnvironment, subscribeServerEnvironment } from '@/environment';
import { authStore, getSessionSnapshot, subscribeSessionChanges } from '@/session';

import { createMediaPreview } from './preview/createMediaPreview';
import { drawSources, type PreviewInput } from './preview/drawSources';
import type { VideoToOpen } from './video/createFullscreenVideoStore';
import { closeFullscreenVideo, openFullscreenVideo } from './video/fullscreenVideoStore';

export type { PreviewMediaSource } from './preview/drawSources';

const createPreview = () =>
  createMediaPreview({
    getSessionSnapshot,
    isCurrentAccountOwner: authStore.isCurrentAccountOwner,
    isCurrentServerEnvironment,
    openFullscreenVideo,
    closeFullscreenVideo,
  });

/**
 * Opens the pictures and videos of a list full screen. While `preview` is there, draw `ZoomableImage`
 * with it. Bind taps to an entry with `bind(key)`; call `clear` whenever the list is emptied.
 */
export function useSourceMediaPreview(input: PreviewInput) {
  const [core] = useState(createPreview);
  const { generation, preview } = useSyncExternalStore(core.subscribe, core.getSnapshot);
  const [held, setHeld] = useState(() => drawSources(null, input));
  const drawn = drawSources(held, input);
  if (drawn !== held) setHeld(drawn);

  useLayoutEffect(() => core.follow(drawn));
  useFocusEffect(
    useCallback(() => {
      core.focus();
      return core.blur;
    }, [core]),
  );
  useEffect(() => {
    const stops = [
      subscribeSessionChanges(core.invalidate),
      subscribeServerEnvironment(core.invalidate),
    ];
    return () => stops.forEach((stop) => stop());
  }, [core]);

  const bind = useCallback(
    (key: string) => {
      const ticket = { entry: drawn.entries.get(key), scope: drawn.scope, generation };
      return {
        openImage: (index: number) => core.openImage(ticket, index),
        openVideo: (request: VideoToOpen) => core.openVideo(ticket, request),
      };
    },
    [core, drawn, generation],
  );
  return {
    preview: core.previewIn(drawn),
    bind,
    clear: core.invalidate,
    close: () => core.close(preview),
  };
}
