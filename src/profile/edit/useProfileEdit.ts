/*
 * Holds the state of the profile form and runs its three tasks: uploading an avatar, cropping and
 * uploading a cover, and saving. An upload doesn't save anything by itself; it puts the new
 * address into the draft, as typing does with text. `running` keeps the tasks from getting in each
 * other's way, and `save` sends the whole draft. After a successful save the form shows that state
 * for a moment and then closes.
 */
import { useEffect, useRef, useState } from 'react';

import { useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { useWayOut } from '@/loading/useWayOut';
import { imagePicker } from '@/platform/imagePicker';
import { type EncodedPicture, openPicture } from '@/platform/pictureEncoder';
import { answered } from '@/services/api/answered';
import { updateConsumerProfile } from '@/services/api/profile';
import type { ConsumerProfile } from '@/services/api/types';
import { uploadImage } from '@/services/api/uploads';

import { beginUserUpdate } from '../account/beginUserUpdate';
import { needed } from '../needed';
import type { OwnProfile } from '../useProfileData';
import type { CropSource } from './CoverCropModal';
import { draftOf, findFaults, type ProfileDraft, toSave } from './profileDraft';

const SAVED_MS = 1000;

type Task = 'avatar' | 'cover' | 'save';

/**
 * An open crop dialog; `finish` without a cover means that none was chosen.
 */
type Crop = { source: CropSource; finish: (cover?: EncodedPicture) => void };

type Options = { profile: OwnProfile; shown: ConsumerProfile; onClose: () => void };

/** What was typed stays until the form is saved or closed, also while another page covers it. */
export function useProfileEdit({ profile, shown, onClose }: Options) {
  const { t } = useTranslation();
  // Only edited fields are kept here. The others follow `shown`, so a profile that is refreshed
  // meanwhile still reaches the untouched fields.
  const [changes, setChanges] = useState<Partial<ProfileDraft>>({});
  const [feedback, setFeedback] = useState<string>();
  const [crop, setCrop] = useState<Crop>();
  const [isSaved, setSaved] = useState(false);
  const draft = { ...draftOf(shown), ...changes };
  const faults = findFaults(draft);
  const isFaulty = Object.values(faults).some(Boolean);

  const change = (fields: Partial<ProfileDraft>) =>
    setChanges((others) => ({ ...others, ...fields }));

  const actions = { avatar: useAction(), cover: useAction(), save: useAction() };
  const running = useRef(new Set<Task>()); // known before the buttons are drawn as busy

  type Act<T> = Parameters<typeof actions.save.run<T>>[0];
  // Marks the task as running before it starts and frees it on success and on failure alike. A
  // mark left behind would block `save` and that task from then on.
  function run<T>(task: Task, act: Act<T>, onDone: (result: T) => void) {
    const end = () => running.current.delete(task);
    running.current.add(task);
    void actions[task].run(
      act,
      (result) => {
        end();
        onDone(result);
      },
      (error) => {
        end();
        setFeedback(getLocalizedApiErrorMessage(t, wordsOf(error), 'profile.uploadFailed'));
      },
    );
  }
  // Avatar and cover may be under way together, but neither starts during a save, as its result
  // would miss the draft being sent.
  const canPick = (task: Task) => !running.current.has(task) && !running.current.has('save');

  function pickAvatar() {
    if (!canPick('avatar')) return;
    run(
      'avatar',
      async ({ owner, isWanted }) => {
        const [picture] = await imagePicker.pickPictures({ quality: 0.5, isSquare: true });
        // Without a picture the result is undefined, and the draft keeps its avatar.
        if (!picture || !(await isWanted())) return undefined;
        const { uri, mimeType } = picture;
        const madeUpName = `avatar-${Date.now()}${mimeType === 'image/png' ? '.png' : '.jpg'}`;
        setFeedback(undefined);
        const fileName = picture.fileName ?? madeUpName;
        const upload = { uri, fileName, mimeType, token: owner.token };
        return needed((await answered(uploadImage(upload))).url);
      },
      (avatarUrl) => avatarUrl && change({ avatarUrl }),
    );
  }

  // Makes the dialog something to wait for: the promise stays open until `finish` is called. The
  // cover task counts as running all that time, so nothing can be saved while the crop is open.
  const askForCrop = (source: CropSource) =>
    new Promise<EncodedPicture | undefined>((resolve) => {
      const finish = (cover?: EncodedPicture) => {
        setCrop(undefined);
        resolve(cover);
      };
      setCrop({ source, finish });
    });

  function pickCover() {
    if (!canPick('cover')) return;
    run(
      'cover',
      async ({ owner, isWanted }) => {
        const [picked] = await imagePicker.pickPictures({ quality: 0.9 });
        if (!picked || !(await isWanted())) return undefined;
        // The picker may tell the size of a picture that lies on its side.
        const { width, height, close } = await openPicture(picked.uri);
        // The picture was opened only for its size; the dialog gets the address of the picked
        // file.
        close();
        const cover = await askForCrop({ uri: picked.uri, width, height });
        // Asked again, because the dialog may have been open for long.
        if (!cover || !(await isWanted())) return undefined;
        setFeedback(undefined);
        const fileName = `cover-${Date.now()}.jpg`;
        const upload = { uri: cover.uri, fileName, mode: 'cover' as const, token: owner.token };
        return needed((await answered(uploadImage(upload))).wideUrl);
      },
      (coverUrl) => coverUrl && change({ coverUrl }),
    );
  }

  function save() {
    // Reads the ref, so a second tap is turned down even before the busy state is drawn. `isSaved`
    // does the same for the time until the form closes.
    if (running.current.size > 0 || isSaved || isFaulty) return;
    setFeedback(undefined);
    run(
      'save',
      async ({ owner }) => {
        const updateUser = beginUserUpdate();
        // Any failure of this request gets the same translated message; one from `updateUser`
        // below keeps its own words.
        const data = await answered(updateConsumerProfile(toSave(draft), owner)).catch(() => {
          throw new Error(t('profile.saveFailed'));
        });
        // The server's answer goes into the profile, not the draft that was sent.
        profile.update(() => data); // also when the form was closed meanwhile
        const { nickname, avatarUrl } = data;
        await updateUser({ nickname, avatarUrl });
      },
      () => setSaved(true),
    );
  }

  const close = useWayOut(onClose);
  // The cleanup stops the timer when the form goes away first. A new `close` also starts the wait
  // afresh.
  useEffect(() => {
    if (!isSaved) return;
    const timer = setTimeout(close, SAVED_MS);
    return () => clearTimeout(timer);
  }, [isSaved, close]);

  const isUploadingAvatar = actions.avatar.isBusy;
  const isUploadingCover = actions.cover.isBusy;
  const isSaving = actions.save.isBusy;
  return {
    draft,
    change,
    faults,
    feedback,
    crop,
    isUploadingAvatar,
    isUploadingCover,
    isSaving,
    isSaved,
    canSave: !isFaulty && !isUploadingAvatar && !isUploadingCover && !isSaving && !isSaved,
    pickAvatar,
    pickCover,
    save,
  };
}

export type ProfileEdit = ReturnType<typeof useProfileEdit>;
