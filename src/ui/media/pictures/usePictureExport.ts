import { useRef, useState } from 'react';

import type { TextKey } from '@/i18n';

import { ImageExportError, type ImageExportErrorCode } from './ImageExportError';

export type PictureExport = 'save' | 'print';

const errorTexts: Record<ImageExportErrorCode, TextKey> = {
  permission: 'media.permissionDenied',
  unavailable: 'media.exportUnavailable',
  invalid: 'media.exportFailed',
};

const textOf = (error: unknown) =>
  error instanceof ImageExportError ? errorTexts[error.code] : 'media.exportFailed';

/** Saves or prints, one at a time. `onFeedback` hears null when an export begins. */
export function usePictureExport(onFeedback: (text: TextKey | null) => void) {
  const [running, setRunning] = useState<PictureExport | null>(null);
  const isRunning = useRef(false); // a second press may come before the buttons are drawn as disabled

  async function run(kind: PictureExport, pictures: string[]) {
    if (isRunning.current || pictures.length === 0) return;
    isRunning.current = true;
    setRunning(kind);
    onFeedback(null);
    try {
      const { exportImagesPdf, saveCurrentImage } = await import('./exportPictures');
      if (kind === 'print') await exportImagesPdf(pictures);
      else await saveCurrentImage(pictures[0]!);
      if (kind === 'save') onFeedback('media.saved');
    } catch (error) {
      onFeedback(textOf(error));
    } finally {
      isRunning.current = false;
      setRunning(null);
    }
  }
  return { running, run };
}
