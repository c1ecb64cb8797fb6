/*
 * Holds the one fullscreen video store that the modules importing it share, and a hook that
 * renders again when its request changes.
 */
import { useSyncExternalStore } from 'react';

import { createFullscreenVideoStore } from './createFullscreenVideoStore';

export const fullscreenVideoStore = createFullscreenVideoStore();

export const {
  registerFullscreenVideoScope,
  openFullscreenVideo,
  closeFullscreenVideo,
  getFullscreenVideoRequest,
  isCurrentFullscreenVideoRequest,
} = fullscreenVideoStore;

export const useFullscreenVideoRequest = () =>
  useSyncExternalStore(fullscreenVideoStore.subscribe, getFullscreenVideoRequest);
