import { lazy, Suspense } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import AdaptiveModal from '../AdaptiveModal';
import {
  closeFullscreenVideo,
  isCurrentFullscreenVideoRequest,
  useFullscreenVideoRequest,
} from './video/fullscreenVideoStore';
import { useVideoScope } from './video/useVideoScope';

// The first video loads the player's code; until then the app carries none of it.
const FullscreenVideo = lazy(() => import('./video/FullscreenVideo'));

/** The app's one video player, over everything else. Stands once in the root layout. */
export function FullscreenVideoPlayer() {
  useVideoScope();
  const request = useFullscreenVideoRequest();
  if (!request) return null;

  const close = () => {
    if (isCurrentFullscreenVideoRequest(request)) closeFullscreenVideo(request);
  };
  return (
    <AdaptiveModal
      visible
      animationType="fade"
      supportedOrientations={['portrait', 'landscape', 'landscape-left', 'landscape-right']}
      onRequestClose={close}
    >
      <Suspense fallback={<Loading />}>
        <FullscreenVideo key={request.sessionId} request={request} onClose={close} />
      </Suspense>
    </AdaptiveModal>
  );
}

const Loading = () => (
  <View style={styles.loading}>
    <ActivityIndicator color="#fff" />
  </View>
);

const styles = StyleSheet.create({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000' },
});
