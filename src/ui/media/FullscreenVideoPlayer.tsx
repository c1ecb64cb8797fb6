import { lazy, Suspense, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';

import AdaptiveModal from '../AdaptiveModal';
import { ErrorWall } from '../ErrorWall';
import { Spinner } from '../Spinner';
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
  const { t } = useTranslation();
  const request = useFullscreenVideoRequest();
  const [shown, setShown] = useState(request); // the last one stays in sight while it fades out
  if (request && request !== shown) setShown(request);
  if (!shown) return null;

  const close = () => {
    if (isCurrentFullscreenVideoRequest(shown)) closeFullscreenVideo(shown);
  };
  return (
    <ErrorWall of={shown} name="Video" fallback={null} onCatch={close}>
      <AdaptiveModal
        key={shown.sessionId} // a browser would draw a former one below what was opened since
        visible={request !== null}
        statusBarTranslucent={false}
        navigationBarTranslucent={false}
        animationType="fade"
        supportedOrientations={['portrait', 'landscape', 'landscape-left', 'landscape-right']}
        onRequestClose={close}
        aria-label={t('ledger.videoFullscreen')}
      >
        <Suspense fallback={<Loading />}>
          <FullscreenVideo request={shown} isOpen={request !== null} onClose={close} />
        </Suspense>
      </AdaptiveModal>
    </ErrorWall>
  );
}

const Loading = () => (
  <View style={styles.loading}>
    <Spinner color="#fff" />
  </View>
);

const styles = StyleSheet.create({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000' },
});
