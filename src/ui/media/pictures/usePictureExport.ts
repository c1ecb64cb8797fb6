/*
 * Runs an export of pictures for a component and turns its outcome into a text key. The work, what
 * follows success and what follows an error all go to `run`, and `running` tells which kind is
 * under way.
 */
import { useState } from 'react';

import type { TextKey } from '@/i18n';
import { usePublicAction } from '@/loading/usePublicAction';

import { ImageExportError, type ImageExportErrorCode } from './ImageExportError';

type PictureExport = 'save' | 'print';

const errorTexts: Record<ImageExportErrorCode, TextKey> = {
  permission: 'media.permissionDenied',
  unavailable: 'media.exportUnavailable',
  invalid: 'media.exportFailed',
};

/**
 * Errors of other kinds, such as a failed import, get the general text.
 */
const textOf = (error: unknown) =>
  error instanceof ImageExportError ? errorTexts[error.code] : 'media.exportFailed';

/** Saves or prints, one at a time. `onFeedback` hears null when an export begins. */
export function usePictureExport(onFeedback: (text: TextKey | null) => void) {
  const { isBusy, run } = usePublicAction();
  const [latest, setLatest] = useState<PictureExport | null>(null);

  const start = (kind: PictureExport, pictures: string[]) =>
    run(
      async () => {
        setLatest(kind);
        onFeedback(null);
        const { exportImagesPdf, saveCurrentImage } = await import('./exportPictures');
        // Saving takes the first picture alone, so the list mustn't be empty.
        if (kind === 'print') await exportImagesPdf(pictures);
        else await saveCurrentImage(pictures[0]!);
      },
      () => kind === 'save' && onFeedback('media.saved'),
      (error) => onFeedback(textOf(error)),
    );

  return { running: isBusy ? latest : null, run: start };
}
