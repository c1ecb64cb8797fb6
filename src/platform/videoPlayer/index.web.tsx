/*
 * Gives each address a browser player and puts its video element into a React Native view. The
 * hook owns the player and unloads it when the address changes or the component goes. The surface
 * only borrows the element, so a player outlives the surface that showed it.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BrowserVideo } from './BrowserVideo.web';
import type { UseVideoPlayer, VideoSurface as Surface } from './types';

export type { VideoEvents, VideoPlayer, VideoStatus } from './types';

export const useVideoPlayer: UseVideoPlayer = (url) => {
  const [held, setHeld] = useState(() => ({ url, player: new BrowserVideo(url) }));
  // Set while rendering: React renders again at once with the new player, before any child gets
  // the former one.
  if (held.url !== url) setHeld({ url, player: new BrowserVideo(url) });
  // The cleanup keeps the `held` of its own render, so a change of address unloads the former
  // player and not the new one.
  useEffect(() => () => held.player.unload(), [held]);
  return held.player;
};

export const VideoSurface: Surface = ({ player, contentFit, testID, onFirstFrameRender }) => {
  const frame = useRef<View>(null);
  useEffect(() => {
    const { element } = player as BrowserVideo; // every player comes from the hook above
    const parent = frame.current as unknown as HTMLElement;
    Object.assign(element.style, { width: '100%', height: '100%', objectFit: contentFit });
    parent.append(element);
    return () => element.remove();
  }, [player, contentFit]);
  useEffect(() => {
    const { element } = player as BrowserVideo;
    const report = () => onFirstFrameRender?.();
    // Its "loadeddata" has passed by then, and the listener below would wait in vain.
    if (element.readyState >= element.HAVE_CURRENT_DATA) report(); // it played elsewhere before
    element.addEventListener('loadeddata', report);
    return () => element.removeEventListener('loadeddata', report);
  }, [player, onFirstFrameRender]);
  return (
    <View
      ref={frame}
      testID={testID}
      aria-hidden
      pointerEvents="none"
      style={StyleSheet.absoluteFill}
    />
  );
};
