import { useNavigationContainerRef } from 'expo-router';
import { useEffect } from 'react';

import { getServerEnvironmentSnapshot, subscribeServerEnvironment } from '@/environment';
import { getSessionSnapshot, subscribeSessionChanges } from '@/session';

import {
  closeFullscreenVideo,
  getFullscreenVideoRequest,
  isCurrentFullscreenVideoRequest,
  registerFullscreenVideoScope,
} from './fullscreenVideoStore';

type FocusedRoute = { key: string; name: string; params?: object };

/** Lets videos open while mounted, and closes the open one when route, session or server move on. */
export function useVideoScope() {
  const navigation = useNavigationContainerRef();

  useEffect(() => {
    const unregister = registerFullscreenVideoScope(() => {
      const session = getSessionSnapshot();
      if (session.pending || session.poisoned || !navigation.isReady()) return null;
      const route = navigation.getCurrentRoute() as FocusedRoute | undefined;
      if (!route) return null;
      return JSON.stringify([
        route.key,
        route.name,
        route.params,
        session.revision,
        getServerEnvironmentSnapshot(),
      ]);
    });
    const closeOutdated = () => {
      const request = getFullscreenVideoRequest();
      if (request && !isCurrentFullscreenVideoRequest(request)) closeFullscreenVideo(request);
    };
    const stops = [
      navigation.addListener('state', closeOutdated),
      subscribeSessionChanges(closeOutdated),
      subscribeServerEnvironment(closeOutdated),
    ];
    return () => {
      stops.forEach((stop) => stop());
      unregister();
    };
  }, [navigation]);
}
