/*
 * Turns the card's view into a picture file and hands it to the photo library or to the share
 * sheet. Saving asks for permission first and draws the picture only once it is granted; sharing
 * draws it first and falls back to the library where sharing isn't available. Both paths end in
 * the same answer for tell: true for saved, false for refused, nothing after the share sheet.
 */
import type { RefObject } from 'react';
import type { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { photoLibrary } from '@/platform/photoLibrary';
import { fileSharing } from '@/platform/shareFile';
import { systemAlert } from '@/platform/systemAlert';
import { temporaryFiles } from '@/platform/temporaryFiles';
import { takeViewPicture } from '@/platform/viewPicture';

import { sharePicture } from '../sharePicture';

const WIDTH_PX = 1080;
const FILE_NAME = 'tavrin-card.png';

/** The user's card as a picture, for the photo library and for other apps. */
export function useCardPicture(card: RefObject<View | null>) {
  const { t } = useTranslation();
  const saving = useAction();
  const sharing = useAction();

  async function take() {
    if (!card.current) throw new Error('Card not ready');
    return takeViewPicture(card.current, { widthPx: WIDTH_PX });
  }

  // Takes a function and not a finished picture, so that a refused permission costs no capture
  // when saving.
  async function addToLibrary(takePicture: () => Promise<string>) {
    const isAllowed = await photoLibrary.requestAddPermission();
    if (isAllowed) {
      const picture = await takePicture();
      // The temporary file goes whether or not the library took it; a failure still travels on to
      // the caller.
      await photoLibrary
        .addPhoto(picture, FILE_NAME)
        .finally(() => temporaryFiles.deleteFile(picture));
    }
    return isAllowed;
  }

  async function share() {
    const picture = await take();
    if (!(await fileSharing.isAvailable())) return addToLibrary(async () => picture);
    await sharePicture(picture, FILE_NAME, t('chatx.shareMyQrCard'));
  }

  /** Without an answer the share sheet has said it all. */
  function tell(isSaved: boolean | void) {
    if (isSaved === true) systemAlert(t('card.downloadSuccess'), t('chatx.qrCardSaveSuccessHint'));
    if (isSaved === false) {
      systemAlert(t('card.downloadPermissionDenied'), t('card.downloadPermissionHint'));
    }
  }
  const sayFailed = () => systemAlert(t('card.downloadFailed'), t('card.downloadFailedHint'));

  return {
    isSaving: saving.isBusy,
    isSharing: sharing.isBusy,
    save: () => saving.run(() => addToLibrary(take), tell, sayFailed),
    share: () => sharing.run(share, tell, sayFailed),
  };
}
