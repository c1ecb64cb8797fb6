import { useIsFocused } from 'expo-router';
import { useRef, useState, useSyncExternalStore } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { QrCamera } from '@/platform/camera';
import { foreground } from '@/platform/foreground';

import { AppText } from './AppText';
import Button from './Button';
import { themedStyles, useTheme } from './theme';
import { AimingFrame } from './scanner/AimingFrame';
import { useCameraPermission } from './scanner/useCameraPermission';
import { Spinner } from './Spinner';

/** What is wrong with the code that was read, in words for the person. */
export type ScanFeedback = { title: string; message: string };

export type QRScannerViewProps = {
  /** Gets the text of one code; the next one is read after a press on "Scan again". */
  onScanned: (text: string) => void;
  hint?: string;
  feedback?: ScanFeedback | null;
  /** The person wants to scan again: the time to take the feedback away. */
  onRescan?: () => void;
  cameraTestID?: string;
};

/** Reads QR codes with the camera. It asks for the permission itself and fills its container. */
export default function QRScannerView(props: QRScannerViewProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { isGranted, isRefused, ask } = useCameraPermission();

  if (isGranted === undefined) {
    return (
      <View testID="qr-scanner-loading" style={styles.message}>
        <Spinner size="small" color={colors.accent} />
      </View>
    );
  }
  if (!isGranted) {
    return (
      <View style={styles.message}>
        <AppText preset="headline" style={styles.permissionTitle}>
          {t('scan.cameraPermission')}
        </AppText>
        {isRefused && (
          <AppText role="alert" preset="subhead" style={styles.refusal}>
            {t('chatx.cameraDenied')}
          </AppText>
        )}
        <Button
          label={t('scan.authorizeCamera')}
          fullWidth={false}
          onPress={ask}
          style={styles.permissionButton}
        />
      </View>
    );
  }
  return <Scanner {...props} />;
}

function Scanner({ onScanned, hint, feedback, onRescan, cameraTestID }: QRScannerViewProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isFocused = useIsFocused();
  const isForeground = useSyncExternalStore(foreground.subscribe, foreground.getSnapshot);
  const { isArmed, read, rearm } = useOneScan(onScanned);

  return (
    <View style={styles.scanner}>
      <View testID={cameraTestID} style={styles.viewport}>
        {isFocused && isForeground && <QrCamera onText={isArmed ? read : undefined} />}
        <AimingFrame hint={hint} />
      </View>
      {feedback && (
        <View role="alert" aria-live="assertive" style={styles.feedback}>
          <AppText preset="subhead" style={styles.feedbackTitle}>
            {feedback.title}
          </AppText>
          <AppText preset="footnote">{feedback.message}</AppText>
        </View>
      )}
      {!isArmed && (
        <Button
          variant="ghost"
          label={t('scan.rescan')}
          onPress={() => {
            rearm();
            onRescan?.();
          }}
          style={styles.rescan}
        />
      )}
    </View>
  );
}

/** Lets one code through, however many the camera sees, until it is armed again. */
function useOneScan(onScanned: (text: string) => void) {
  const [isArmed, setIsArmed] = useState(true);
  // More codes may come in before the next drawing.
  const isBlocked = useRef(false);

  return {
    isArmed,
    read(text: string) {
      if (isBlocked.current) return;
      isBlocked.current = true;
      setIsArmed(false);
      onScanned(text);
    },
    rearm() {
      isBlocked.current = false;
      setIsArmed(true);
    },
  };
}

const useStyles = themedStyles(({ colors, radius }) => ({
  message: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24 },
  permissionTitle: { textAlign: 'center' },
  refusal: { textAlign: 'center', color: colors.dangerText },
  permissionButton: { paddingHorizontal: 24 },
  scanner: { flex: 1 },
  viewport: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  feedback: {
    margin: 16,
    padding: 14,
    gap: 4,
    backgroundColor: colors.dangerSoft,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.dangerBorder,
  },
  feedbackTitle: { fontWeight: '600', color: colors.dangerText },
  rescan: { margin: 16, backgroundColor: colors.surface },
}));
