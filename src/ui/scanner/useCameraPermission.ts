import { useEffect, useState } from 'react';

import { cameraPermission } from '@/platform/camera';
import { foreground } from '@/platform/foreground';

/**
 * Whether the camera may be used; undefined until the phone has said. The system's question comes up
 * once by itself each time a scanner opens, and again with every `ask`.
 */
export function useCameraPermission() {
  const [isGranted, setIsGranted] = useState<boolean>();
  /** Somebody pressed the button in vain: the phone may not ask any more. */
  const [isRefused, setRefused] = useState(false);

  async function request() {
    const isAllowed = await cameraPermission.ask().catch(() => false);
    setIsGranted(isAllowed);
    return isAllowed;
  }

  useEffect(() => {
    let isOpen = true;
    const read = () => cameraPermission.isGranted().catch(() => false);
    void (async () => {
      const wasGranted = await read();
      if (!isOpen) return;
      setIsGranted(wasGranted);
      if (!wasGranted) await request();
    })();
    // They may have been to the phone's settings.
    const unsubscribe = foreground.subscribe(async (isForeground) => {
      if (isForeground && (await read()) && isOpen) setIsGranted(true);
    });
    return () => {
      isOpen = false;
      unsubscribe();
    };
  }, []);

  return { isGranted, isRefused, ask: async () => setRefused(!(await request())) };
}
