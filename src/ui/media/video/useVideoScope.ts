/*
 * Ties the fullscreen video store to navigation and the account. It registers a scope that
 * describes the current place as a string, then compares on each route or account change and
 * closes a request whose place no longer matches.
 */
import { useNavigationContainerRef } from 'expo-router';
import { useEffect } from 'react';

import { accountScreenStore } from '@/session';

import {
  closeFullscreenVideo,
  getFullscreenVideoRequest,
  isCurrentFullscreenVideoRequest,
  registerFullscreenVideoScope,
} from './fullscreenVideoStore';

type FocusedRoute = { key: string; name: string; params?: object };

/** Lets videos open while mounted, and closes the open one when the route or the account moves on. */
export function useVideoScope() {
  const navigation = useNavigationContainerRef();

  useEffect(() => {
    const unregister = registerFullscreenVideoScope(() => {
      const { revision, switching } = accountScreenStore.getSnapshot();
      if (switching || !navigation.isReady()) return null;
      const route = navigation.getCurrentRoute() as FocusedRoute | undefined;
      // A new `revision` on the same route counts as another place, and so do other params.
      return route ? JSON.stringify([route.key, route.name, route.params, revision]) : null;
    });
    const closeOutdated = () => {
      const request = getFullscreenVideoRequest();
      if (request && !isCurrentFullscreenVideoRequest(request)) closeFullscreenVideo(request);
    };
    const stops = [
      navigation.addListener('state', closeOutdated),
      accountScreenStore.subscribe(closeOutdated),
    ];
    return () => {
      stops.forEach((stop) => stop());
      // Also closes an open video, unless a newer scope has taken over.
      unregister();
    };
  }, [navigation]);
}
