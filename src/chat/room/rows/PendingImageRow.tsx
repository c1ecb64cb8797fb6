/*
 * Draws a picture of the user's own while it is being sent, with the progress laid over it. Row,
 * column, bubble and avatar come from the same styles and component as those of a message, and an
 * empty line keeps the room that the time will take.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';
import { Spinner } from '@/ui/Spinner';

import type { PendingImage } from '../useImageAttachment';
import { imageDisplaySize } from './imageDisplaySize';
import { OwnAvatar } from './MessageRow';
import { useRoomStyles } from './roomStyles';

/** A picture on its way to the chat server; it lies just where its message will stand. */
export function PendingImageRow({ image }: { image: PendingImage }) {
  const styles = useRoomStyles();
  // The size is worked out before the image loads: 1600 by 1200 takes 220 by 165 points.
  // `progress` is a fraction, so 0.426 reads 43%.
  const { uri, width, height, progress } = image;
  return (
    <View testID="chatx-pending-image" style={[styles.row, styles.rowMe]}>
      <View style={[styles.column, styles.columnMe]}>
        <View style={[styles.bubble, styles.bubbleMe, styles.bubbleImage]}>
          <View style={imageDisplaySize({ w: width, h: height })}>
            <Image source={uri} contentFit="cover" style={StyleSheet.absoluteFill} />
          </View>
          <View style={styles.pendingOverlay}>
            <Spinner size="small" color="#FFFFFF" />
            <AppText testID="chatx-pending-image-progress" style={styles.pendingText}>
              {`${Math.round(progress * 100)}%`}
            </AppText>
          </View>
        </View>
        {/* The line of the time. */}
        <AppText preset="meta" aria-hidden>
          {' '}
        </AppText>
      </View>
      <OwnAvatar eventId="pending-image" />
    </View>
  );
}
