import { useCallback, useState } from 'react';

import { useTranslation } from '@/i18n';
import { cameraPermission } from '@/platform/camera';
import { imagePicker, type PickedPicture } from '@/platform/imagePicker';
import { sendImage } from '@/services/matrix';

import { shrinkPicture } from './shrinkPicture';
import { useCanWrite } from './useCanWrite';

/** A picture whose bytes are on their way. */
export type PendingImage = {
  uri: string;
  width: number;
  height: number;
  /** From 0 to 1. */
  progress: number;
};

type Options = {
  roomId: string;
  isReadOnly: boolean;
  /** Called when an attempt is over, however it ended. */
  onSettled: () => void;
  showDialog: (title: string, message: string) => void;
};

/** A name that says what the file is now, even where the picker knew another one. */
const nameFor = ({ fileName }: PickedPicture, mimeType: string) =>
  fileName ?? `photo-${Date.now()}${mimeType === 'image/png' ? '.png' : '.jpg'}`;

/** Sends pictures into the room, from the camera or the photos of the device. */
export function useImageAttachment({ roomId, isReadOnly, onSettled, showDialog }: Options) {
  const { t } = useTranslation();
  const canWrite = useCanWrite(isReadOnly);
  const [pendingImage, setPendingImage] = useState<PendingImage | null>(null);

  const send = useCallback(
    async (picked: PickedPicture) => {
      const picture = await shrinkPicture(picked);
      if (!canWrite()) return;
      const { uri, width, height, mimeType } = picture;
      const change = (changes: Partial<PendingImage> | null) =>
        // A second picture may have taken the place of this one.
        setPendingImage((now) => (now?.uri === uri ? changes && { ...now, ...changes } : now));
      setPendingImage({ uri, width, height, progress: 0 });
      const image = { uri, width, height, mimeType, fileName: nameFor(picked, mimeType) };
      try {
        await sendImage(roomId, image, (loaded, total) =>
          change({ progress: total > 0 ? loaded / total : 0 }),
        );
      } catch {
        if (canWrite()) showDialog('', t('chatx.imageSendFailed'));
      } finally {
        change(null);
      }
    },
    [roomId, canWrite, showDialog, t],
  );

  const handlePickImage = useCallback(
    async (fromCamera = false) => {
      try {
        if (fromCamera && !(await cameraPermission.ask())) {
          if (canWrite()) showDialog('', t('chatx.cameraDenied'));
          return;
        }
        if (!canWrite()) return;
        const picked = fromCamera
          ? await imagePicker.takePicture({ quality: 0.5 })
          : (await imagePicker.pickPictures({ quality: 0.5 }))[0];
        if (picked && canWrite()) await send(picked);
      } catch {
        if (canWrite()) showDialog('', t('chatx.actionFailed'));
      } finally {
        onSettled();
      }
    },
    [canWrite, send, showDialog, onSettled, t],
  );

  return { pendingImage, handlePickImage };
}
