import { t } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { getApiErrorStatus } from '@/services/api/apiError';
import type { PostVisibility } from '@/services/api/types';
import { createStore } from '@/store/createStore';

import { createLinkPreviews } from './draft/createLinkPreviews';
import { type Draft, emptyDraft } from './draft/draft';
import { cancelVideoPreparation } from './media/videoPreparation';
import type { Author } from './publish/createAuthor';
import { publishDraft, type Publishing } from './publish/publishDraft';

type Progress =
  /** The draft can be changed. */
  | { phase: 'idle' }
  /** Uploads run and can be called back. Only a video says how far it is. */
  | { phase: 'uploading'; percent: number | null }
  /** The post itself is on its way, or there. */
  | { phase: 'sending' | 'published' }
  /** The post was changed elsewhere: what is written here can be read and copied, but not sent. */
  | { phase: 'conflict' };

type Options = {
  initial: Draft;
  isEdit: boolean;
  author: Author;
  sendPost: Publishing['sendPost'];
  showToast: (text: string) => void;
};

export type Composer = ReturnType<typeof createComposer>;

/** Holds one draft and publishes it. */
export function createComposer({ initial, isEdit, author, sendPost, showToast }: Options) {
  const drafts = createStore(initial);
  const progress = createStore<Progress>({ phase: 'idle' });
  const previewLink = createLinkPreviews(author);
  let run: AbortController | null = null;

  const isIdle = () => progress.getSnapshot().phase === 'idle';
  const update = (change: (draft: Draft) => Draft) => drafts.set(change(drafts.getSnapshot()));

  /** Says what went wrong, with the reason of whoever refused. */
  function showFailure(text: string, error: unknown) {
    const words = wordsOf(error);
    const reason = getLocalizedApiErrorMessage(t, words, 'common.pleaseTryLater');
    showToast(words ? `${text}\n(${reason})` : text);
  }

  /** Gives up what is under way, without a word. */
  function stop() {
    if (!run) return;
    run.abort();
    run = null;
    cancelVideoPreparation();
  }

  async function publish(visibility: PostVisibility) {
    if (!isIdle()) return;
    const mine = new AbortController();
    run = mine;
    progress.set({ phase: 'uploading', percent: null });
    // What the author saw when publishing stays, whatever their settings say a moment later.
    update((draft) => ({ ...draft, visibility }));
    try {
      await publishDraft(drafts.getSnapshot(), {
        visibility,
        author,
        sendPost,
        signal: mine.signal,
        previewLink,
        onLink: (link) => {
          update((draft) => ({ ...draft, link, linkField: emptyDraft.linkField }));
        },
        onProgress(percent) {
          const isUploading = progress.getSnapshot().phase === 'uploading';
          if (run === mine && isUploading) progress.set({ phase: 'uploading', percent });
        },
        onSending: () => progress.set({ phase: 'sending' }),
      });
      if (run === mine) progress.set({ phase: 'published' });
    } catch (error) {
      if (run !== mine) return;
      run = null;
      if (isEdit && getApiErrorStatus(error) === 409) {
        progress.set({ phase: 'conflict' });
        showToast(t('ledger.composeVersionConflict'));
      } else {
        progress.set({ phase: 'idle' });
        showFailure(t('ledger.publishFailed'), error);
      }
    }
  }

  return {
    drafts,
    progress,
    isIdle,
    /** Does nothing while the draft is on its way or locked. */
    change(change: (draft: Draft) => Draft) {
      if (isIdle()) update(change);
    },
    previewLink,
    publish,
    cancel() {
      if (progress.getSnapshot().phase !== 'uploading') return;
      stop();
      progress.set({ phase: 'idle' });
    },
    stop,
    showToast,
    showFailure,
  };
}
