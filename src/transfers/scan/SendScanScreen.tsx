import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { useVisit } from '@/loading/useVisit';
import { goBack } from '@/platform/navigation';

import { ScannerPage } from '../form/ScannerPage';
import { routeScanned, type ScanFault, scanFaultOf } from './routeScanned';

/** Reads any code that the app knows, and opens its page. */
export function SendScanScreen() {
  const { t } = useTranslation();
  const [fault, setFault] = useState<ScanFault>();
  const beginVisit = useVisit();

  async function handle(text: string) {
    setFault(undefined);
    // The text may hold a secret, so nothing of it is logged.
    const found = await routeScanned(text, beginVisit()).catch(scanFaultOf);
    if (found) setFault(found);
  }

  return (
    <ScannerPage
      cameraTestID="consumer-send-scan-camera"
      feedback={fault && { title: t(fault.title), message: t(fault.message) }}
      onBack={goBack}
      onScanned={handle}
      onRescan={() => setFault(undefined)}
    />
  );
}
