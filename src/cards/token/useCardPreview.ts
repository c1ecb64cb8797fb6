import { useIsFocused } from 'expo-router';
import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { usePublicAction } from '@/loading/usePublicAction';
import { useVisit } from '@/loading/useVisit';
import { foreground } from '@/platform/foreground';
import { systemAlert } from '@/platform/systemAlert';
import { temporaryFiles } from '@/platform/temporaryFiles';
import { takeViewPicture } from '@/platform/viewPicture';

/** The app that a picture was printed or shared with may still be reading it. */
const READING_MS = 30_000;

/** Shows a drawing of the page as a picture over the whole screen. */
export function useCardPreview(drawing: RefObject<View | null>) {
  const { t } = useTranslation();
  const isFocused = useIsFocused();
  const beginVisit = useVisit();
  const { run } = usePublicAction();
  const [picture, setPicture] = useState<string | null>(null);
  const kept = useRef<string | null>(null);

  const open = () =>
    run(async () => {
      if (!drawing.current) return;
      const isLooking = beginVisit();
      try {
        const taken = await takeViewPicture(drawing.current);
        if (!isLooking()) return temporaryFiles.deleteFile(taken);
        kept.current = taken;
        setPicture(taken);
      } catch {
        if (isLooking()) systemAlert(t('media.exportFailed'));
      }
    });

  function close() {
    const file = kept.current;
    if (file) setTimeout(() => temporaryFiles.deleteFile(file), READING_MS);
    kept.current = null;
    setPicture(null);
  }

  // Back from the print or share sheet the page begins anew, and must not take the picture with it.
  const closeAfterSheet = useEffectEvent(close);
  useEffect(() => foreground.subscribe((isForeground) => isForeground && closeAfterSheet()), []);
  useEffect(
    () => () => {
      if (kept.current) temporaryFiles.deleteFile(kept.current);
    },
    [],
  );

  return { shown: picture && isFocused ? { images: [picture], index: 0 } : null, open, close };
}
