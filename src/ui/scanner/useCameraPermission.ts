import { useEffect, useState } from 'react';

import { cameraPermission } from '@/platform/camera';

/**
 * Whether the camera may be used; undefined until the phone has said. The system's question comes up
 * once by itself each time a scanner opens, and again with every `ask`.
 */
export function useCameraPermission() {
  const [isGranted, setIsGranted] = useState<boolean>();

  async function ask() {
    setIsGranted(await cameraPermission.ask().catch(() => false));
  }

  useEffect(() => {
    let isOpen = true;
    void (async () => {
      const wasGranted = await cameraPermission.isGranted().catch(() => false);
      if (!isOpen) return;
      setIsGranted(wasGranted);
      if (!wasGranted) await ask();
    })();
    return () => {
      isOpen = false;
    };
  }, []);

  return { isGranted, ask };
}
