/*
 * Asks for leave to add photos, not to read them, and saves files as new assets; fileName goes
 * unused.
 */
import { Asset, requestPermissionsAsync } from 'expo-media-library';

import type { PhotoLibrary } from './types';

export type { PhotoLibrary } from './types';

export const photoLibrary: PhotoLibrary = {
  async requestAddPermission() {
    const onlyToAdd = true;
    return (await requestPermissionsAsync(onlyToAdd, ['photo'])).granted;
  },
  async addPhoto(uri) {
    await Asset.create(uri);
  },
};
