import { useTranslation } from '@/i18n';
import AdaptiveModal from '@/ui/AdaptiveModal';
import QRScannerView, { type QRScannerViewProps } from '@/ui/QRScannerView';
import { TitledPage } from '@/ui/TitledPage';

type Props = Omit<QRScannerViewProps, 'hint'> & { onBack: () => void };

export function ScannerPage({ onBack, ...scanner }: Props) {
  const { t } = useTranslation();
  return (
    <TitledPage material="chrome" title={t('send.scanTitle')} onBack={onBack}>
      <QRScannerView {...scanner} hint={t('scan.scanHint')} />
    </TitledPage>
  );
}

type WindowProps = {
  visible: boolean;
  /** The back button and the back key. */
  onClose: () => void;
  /** Gets the text of one code; the time to close the window. */
  onScanned: (text: string) => void;
};

/** A scanner that slides over the whole page, for a form that takes what was scanned. */
export function ScannerWindow({ visible, onClose, onScanned }: WindowProps) {
  const { t } = useTranslation();
  return (
    <AdaptiveModal
      animationType="slide"
      visible={visible}
      onRequestClose={onClose}
      aria-label={t('send.scanTitle')}
    >
      <ScannerPage onBack={onClose} onScanned={onScanned} />
    </AdaptiveModal>
  );
}
