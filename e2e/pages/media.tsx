/*
 * Shows one ready video through the shared preview hook, with a button that changes the account
 * while the page stays open.
 */
import { Button, View } from 'react-native';

import { getServerEnvironmentSnapshot } from '@/environment';
import { authStore } from '@/session';
import { PostVideoPlayer, useSourceMediaPreview } from '@/ui/media';

/**
 * Takes the first saved account that is not the current one, so at least two people must have
 * signed in before.
 */
async function switchAccount() {
  const current = await authStore.getAuthUser();
  const other = (await authStore.getSavedAccounts()).find(({ id }) => id !== current?.id);
  await authStore.switchToAccount(other!.publicId);
}

const playlistUrl = new URL('/media/sunrise.mp4', getServerEnvironmentSnapshot().baseUrl).href;
const video = { status: 'READY', playlistUrl, durationSec: 6 };
/**
 * The key "post" is what bind('post') looks up, and outside the component the array stays the same
 * between renders.
 */
const sources = [{ key: 'post', version: '1', images: [], video }];

/** A video, opened as the screens that show posts open it, and beside it another account. */
export default function MediaPage() {
  const { bind } = useSourceMediaPreview({ routeKey: 'media', sources });
  return (
    <View style={{ gap: 16 }}>
      <Button title="Switch account" onPress={switchAccount} />
      <PostVideoPlayer
        video={video}
        testIDPrefix="post"
        placeholderColor="#ccc"
        onOpen={bind('post').openVideo}
      />
    </View>
  );
}
