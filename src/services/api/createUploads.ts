/*
 * Uploads images and videos as forms and turns every outcome into an envelope or an Error with a
 * readable text. Both uploads go through send, which picks the token, sends the form, tries once
 * more with a renewed token after a 401, and ties cancelling to the abort signal and the
 * cancelRef. The server is noted at the start and checked again after the waits that matter, so an
 * upload never carries on against a different one. What a status or a body means is decided by
 * each upload itself, since their error texts differ.
 */
import type { AppendFile } from '@/platform/formFile/types';

import { apiError } from './apiError';
import type { ApiClientDependencies } from './createApiClient';
import type { FormAnswer, FormFailure, SendForm } from './sendForm';
import type { ApiEnvelope } from './types';

export type UploadedFile = { url: string; wideUrl?: string };

type Upload = {
  /** Where the file lies on the device. */
  uri: string;
  fileName?: string;
  mimeType?: string;
  /** Not given: the stored one, which a refusal then removes. */
  token?: string | null;
  signal?: AbortSignal;
};

type ImageUpload = Upload & { mode?: 'post' | 'cover'; baseUrl?: string };

type VideoUpload = Upload & {
  onProgress?: (percent: number) => void;
  /** Holds the function that cancels the upload, while it runs. */
  cancelRef?: { current: (() => void) | null };
};

/**
 * Forms leave through sendForm, so the fetch of the ordinary client isn't asked for.
 */
type Dependencies = Omit<ApiClientDependencies, 'fetch' | 'accountScreens'> & {
  sendForm: SendForm;
  appendFile: AppendFile;
};

const IMAGE_TIMEOUT_MS = 120_000;
const VIDEO_TIMEOUT_MS = 300_000;

/**
 * An empty message counts as none, so that the callers' ?? falls through: a 413 with
 * {"message":""} ends as "Upload failed: 413".
 */
function messageOf(text: string): string | undefined {
  try {
    return JSON.parse(text)?.message || undefined;
  } catch {
    return undefined; // a gateway's own error page
  }
}

/** Whoever uploads checks the owner of the account after each file: uploads outlive its screens. */
export function createUploads(dependencies: Dependencies) {
  const { environment, session, t } = dependencies;

  /** Sends one form; once more when the server refuses the token and there is a newer one. */
  async function send(
    path: string,
    fillForm: (form: FormData) => Promise<void>,
    options: Omit<VideoUpload, 'uri'> & { baseUrl?: string; timeoutMs: number },
  ): Promise<FormAnswer> {
    const { signal, cancelRef, onProgress, timeoutMs } = options;
    const server = environment.getServerEnvironmentSnapshot();
    const url = `${options.baseUrl ?? server.baseUrl}${path}`;

    const isSameServer = () => environment.isCurrentServerEnvironment(server);
    const checkServer = () => {
      if (!isSameServer()) throw apiError('ENVIRONMENT_CHANGED', 'ENVIRONMENT_CHANGED');
    };

    // Cancelling works in two ways: before the form is out, this flag makes sendWith give up;
    // afterwards stop ends the running request. Until onStart has been called, stop does nothing.
    let isCancelled = signal?.aborted ?? false;
    let stop = () => {};
    const cancel = () => {
      isCancelled = true;
      stop();
    };

    async function sendWith(token: string | null) {
      // Each attempt fills a form of its own, so the second one doesn't depend on what sending did
      // to the first.
      const form = new FormData();
      await fillForm(form);
      // Filling the form may take a while, so the server and the flag are looked at again right
      // before sending.
      checkServer();
      if (isCancelled) throw new Error('upload aborted');
      // A second attempt replaces the function of the first, so cancel reaches the request that is
      // running now.
      const onStart = (stopThis: () => void) => (stop = stopThis);
      return dependencies.sendForm({ url, token, form, timeoutMs, onProgress, onStart });
    }

    signal?.addEventListener('abort', cancel);
    if (cancelRef) cancelRef.current = cancel;
    try {
      // Both null and a missing token fall back to the stored one; only a missing one lets a
      // refusal remove it further down.
      const token = options.token ?? (await session.getAccessToken());
      const answer = await sendWith(token);
      if (answer.status !== 401) return answer;
      checkServer();
      if (!token) return answer;
      const renewal = await session.replaceToken(token);
      checkServer();
      // Nobody could tell whether the token is still good, so this ends as a network failure and
      // the stored token stays.
      if (renewal.kind === 'undecided') throw readable('network');
      // The await keeps a failure of the second attempt inside this try, so it is made readable,
      // and the listener and the ref stay in place until that attempt has ended.
      if (renewal.kind === 'renewed') return await sendWith(renewal.token);
      if (options.token === undefined) {
        await session.clearAccessToken(token, isSameServer).catch(() => {}); // the next request tries again
        checkServer();
      }
      return answer;
    } catch (failure) {
      throw readable(failure as FormFailure | Error);
    } finally {
      signal?.removeEventListener('abort', cancel);
      // A newer upload may have put its own function there.
      if (cancelRef?.current === cancel) cancelRef.current = null;
    }
  }

  function readable(failure: FormFailure | Error) {
    // Errors, such as the one for a changed server, keep their identity and code; only the
    // sender's bare strings need a text.
    if (failure instanceof Error) return failure;
    const texts: Record<FormFailure, string> = {
      aborted: 'upload aborted',
      timeout: t('common.requestTimeout'),
      network: 'Network request failed',
    };
    return new Error(texts[failure]);
  }

  const isAccepted = ({ status }: FormAnswer) => status >= 200 && status < 300;

  async function uploadImage(image: ImageUpload): Promise<ApiEnvelope<UploadedFile>> {
    const { uri, fileName = `upload-${Date.now()}`, mimeType = 'image/jpeg', mode } = image;
    const fillForm = async (form: FormData) => {
      await dependencies.appendFile(form, 'image', { uri, fileName, mimeType });
      if (mode) form.append('mode', mode);
    };
    try {
      const answer = await send('/upload/image', fillForm, {
        ...image,
        timeoutMs: IMAGE_TIMEOUT_MS,
      });
      // By now a renewal has been refused or there was no token to renew, since send deals with
      // the other cases.
      if (answer.status === 401) throw new Error('Session expired');
      if (isAccepted(answer)) return JSON.parse(answer.text);
      throw new Error(messageOf(answer.text) ?? `Upload failed: ${answer.status}`);
    } catch (error) {
      // Whoever cancelled needs no other explanation.
      throw image.signal?.aborted ? new Error('upload aborted') : error;
    }
  }

  async function uploadVideo(video: VideoUpload): Promise<ApiEnvelope<UploadedFile>> {
    const { uri, fileName = `video-${Date.now()}.mp4`, mimeType = 'video/mp4' } = video;
    const answer = await send(
      '/upload/video',
      (form) => dependencies.appendFile(form, 'video', { uri, fileName, mimeType }),
      { ...video, timeoutMs: VIDEO_TIMEOUT_MS },
    );
    if (answer.status === 401) throw apiError(messageOf(answer.text) ?? 'Session expired');
    if (!isAccepted(answer)) {
      throw apiError(messageOf(answer.text) ?? `Upload failed: ${answer.status}`);
    }
    try {
      const body = JSON.parse(answer.text);
      // A body of null parses well but holds nothing, so it falls through to the error below.
      if (body) return body;
    } catch {
      // told below, like an answer that holds nothing
    }
    throw apiError('Upload failed: invalid response');
  }

  return { uploadImage, uploadVideo };
}
