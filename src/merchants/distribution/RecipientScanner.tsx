/*
 * Shows the QR scanner with a cancel button beneath it and passes the scanned text on unchecked.
 * It doesn't close itself after a scan, so `onScanned` has to see to that.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useBackToClose } from '@/platform/useBackToClose';
import { SecondaryButton } from '@/ui/Button';
import QRScannerView from '@/ui/QRScannerView';
import { themedStyles } from '@/ui/theme';

type Props = { onScanned: (text: string) => void; onClose: () => void };

/** Takes the place of the form, so "back" leads to it again. */
export function RecipientScanner({ onScanned, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // The scanner is a state of the page and no route of its own, so "back" has to be tied to
  // `onClose` here.
  useBackToClose(onClose);
  return (
    <View style={styles.page}>
      <QRScannerView hint={t('scan.scanHint')} onScanned={onScanned} />
      <View style={[styles.footer, { paddingBottom: bottom + 16 }]}>
        <SecondaryButton label={t('common.cancel')} onPress={onClose} />
      </View>
    </View>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  footer: { padding: spacing.lg },
}));
