/*
 * Turns a scanned code into the page for adding a friend. The text comes from the camera or from a
 * picture out of the library, and both ways end in `handle`, so the same check applies to them. A
 * code that is no friend's card leaves a text in `fault`, which the scanner shows as feedback
 * until a rescan or a good code clears it. The bar at the bottom keeps no fault itself: it reports
 * to the screen through its two callbacks.
 */
import { decodeQrContent } from '@tavrin/shared-domain';
import { useState } from 'react';
import { Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { readQrPicture } from '@/platform/camera';
import { imagePicker } from '@/platform/imagePicker';
import { openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import QRScannerView from '@/ui/QRScannerView';
import { Spinner } from '@/ui/Spinner';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';
import { minTouchTarget } from '@/ui/touchTarget';

/** The text of a code in a picture that the person picks; empty without one, undefined if none is picked. */
async function readPickedPicture(): Promise<string | undefined> {
  // Backing out leaves the list empty, so `picture` is undefined and is returned as it is.
  const [picture] = await imagePicker.pickPictures({ quality: 1 });
  // A picture without a code gives '' instead of null, which keeps it apart from no picture at
  // all.
  return picture && ((await readQrPicture(picture.uri)) ?? '');
}

/** Reads the card of somebody who wants to be a friend, and nothing else. */
export function ChatScanScreen() {
  const { t } = useTranslation();
  const [fault, setFault] = useState<TextKey | null>(null);

  function handle(text: string) {
    const code = decodeQrContent(text);
    // Both parts must hold: a code of this app that has another type is turned down as well.
    const isFriend = code.kind === 'tavrin' && code.type === 'add_friend';
    // Set for a good code too, so that an old complaint is gone when the person comes back to this
    // screen.
    setFault(isFriend ? null : 'chatx.scanUnsupported');
    if (isFriend) openRoute('/friend-add', { userId: code.payload.id });
  }

  return (
    <TitledPage title={t('home.scan')}>
      <QRScannerView
        cameraTestID="chat-scan-camera"
        hint={t('chatx.scanHint')}
        feedback={fault && { title: t('scan.invalidQR'), message: t(fault) }}
        onScanned={handle}
        onRescan={() => setFault(null)}
      />
      <BottomBar onText={handle} onNothing={() => setFault('chatx.scanAlbumUnrecognized')} />
    </TitledPage>
  );
}

type BarProps = { onText: (text: string) => void; onNothing: () => void };

function BottomBar({ onText, onNothing }: BarProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // Covers the picking and the reading alike, so the button stays disabled until the text is
  // known.
  const picking = useAction();

  const pick = () =>
    picking.run(
      readPickedPicture,
      (text) => {
        // The empty text is compared strictly: undefined means that nothing was picked, and then
        // the screen stays as it was. A picker or reader that throws ends in `onNothing` below,
        // like a picture without a code.
        if (text) onText(text);
        else if (text === '') onNothing();
      },
      onNothing,
    );

  // The bar keeps at least 20 below its buttons: an inset of 34 gives 34, an inset of 0 gives 20.
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, 20) }]}>
      <Pressable
        testID="chat-scan-my-qr-card"
        role="button"
        onPress={() => openRoute('/my-qr-card')}
        style={({ pressed }) => [styles.ownCard, pressed && styles.pressed]}
      >
        <AppIcon name="qr-code" color="#FFFFFF" />
        <AppText style={styles.label}>{t('chatx.myQrCardTitle')}</AppText>
      </Pressable>
      <Pressable
        testID="chat-scan-pick-from-library"
        role="button"
        aria-label={t('chatx.menuPhoto')}
        aria-busy={picking.isBusy}
        disabled={picking.isBusy}
        onPress={pick}
        style={({ pressed }) => [styles.album, pressed && styles.pressed]}
      >
        {picking.isBusy ? <Spinner color="#FFFFFF" /> : <AppIcon name="picture" color="#FFFFFF" />}
      </Pressable>
    </View>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  // Dark in every theme, as the picture of the camera above it.
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: spacing.md,
    paddingHorizontal: spacing.xl,
    backgroundColor: '#111418',
  },
  ownCard: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    minHeight: minTouchTarget(),
    gap: spacing.sm,
  },
  label: { flexShrink: 1, color: '#FFFFFF' },
  album: {
    width: minTouchTarget(),
    height: minTouchTarget(),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: minTouchTarget() / 2,
    backgroundColor: 'rgba(255,255,255,0.16)',
  },
  pressed: { opacity: 0.6 },
}));
