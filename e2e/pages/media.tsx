import { useState } from 'react';
import { Button, View } from 'react-native';

import { getServerEnvironmentSnapshot } from '@/environment';
import { authStore, useAccountOwner } from '@/session';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { PostVideoPlayer, useSourceMediaPreview, ZoomableImage } from '@/ui/media';

async function switchAccount() {
  const current = await authStore.getAuthUser();
  const other = (await authStore.getSavedAccounts()).find(({ id }) => id !== current?.id);
  await authStore.switchToAccount(other!.publicId);
}

/** One post with nine pictures and a video, opened as the screens that show posts open them. */
export default function MediaPage() {
  const { owner } = useAccountOwner();
  const [environment] = useState(getServerEnvironmentSnapshot);
  const mediaUrl = (name: string) => new URL(`/media/${name}`, environment.baseUrl).href;
  const images = Array.from({ length: 9 }, (_, number) => mediaUrl(`photo-${number}.svg`));
  const video = { status: 'READY', playlistUrl: mediaUrl('sunrise.mp4'), durationSec: 6 };
  const { preview, bind, close } = useSourceMediaPreview({
    owner,
    environment,
    routeKey: 'media',
    sources: [{ key: 'post', version: '1', images, video }],
  });
  const { openImage, openVideo } = bind('post');

  return (
    <View style={{ gap: 16 }}>
      <Button title="Open pictures" disabled={!owner} onPress={() => openImage(0)} />
      <Button title="Switch account" onPress={switchAccount} />
      <PostVideoPlayer
        video={video}
        testIDPrefix="post"
        placeholderColor="#ccc"
        onOpen={openVideo}
      />
      <AdaptiveModal
        visible={preview !== null}
        transparent
        animationType="fade"
        onRequestClose={close}
      >
        {preview && (
          <ZoomableImage images={preview.images} initialIndex={preview.index} onClose={close} />
        )}
      </AdaptiveModal>
    </View>
  );
}
