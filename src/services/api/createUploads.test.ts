/*
 * Runs both uploads against a fake form sender, a fake session and a real server environment.
 * setUp fixes one answer or failure for every form sent, and single tests override it to play a
 * renewal or a cancellation. Checked are the error texts, what becomes of the stored token, the
 * second attempt with a renewed one, cancelling, and a change of server in the middle of an
 * upload.
 */
import { createServerEnvironment } from '@/environment/createServerEnvironment';
import type { Renewal } from '@/session/createTokenRenewal';

import { createUploads } from './createUploads';
import type { FormAnswer, FormFailure, SendForm } from './sendForm';

function setUp(answer: FormAnswer | FormFailure) {
  const environment = createServerEnvironment({
    settings: { productionApiHost: 'api.example', stagingApiHost: 'staging.example' },
    secureStore: {
      // The stored choice differs from the server that the last test begins with, so that loading
      // it there counts as a change.
      getItem: async () => 'staging',
      setItem: async () => {},
      removeItem: async () => {},
    },
  });
  const session = {
    getAccessToken: async () => 'stored',
    clearAccessToken: jest.fn(async () => true),
    replaceToken: jest.fn(async (): Promise<Renewal> => ({ kind: 'refused' })),
  };
  const cancel = jest.fn();
  // Behaves like a real sender: it first hands over the function that cancels, then throws a
  // failure as a bare string or gives the answer.
  const sendForm = jest.fn<ReturnType<SendForm>, Parameters<SendForm>>(async ({ onStart }) => {
    onStart(cancel);
    if (typeof answer === 'string') throw answer;
    return answer;
  });
  const uploads = createUploads({
    sendForm,
    appendFile: async (form, field, { fileName }) => form.append(field, fileName),
    environment,
    session,
    // Translations come back as their keys, which is why the timeout row expects a key as its
    // text.
    t: (key: string) => key,
  });
  return { ...uploads, environment, session, sendForm, cancel };
}

const refused = (status: number, message = '') => ({ status, text: JSON.stringify({ message }) });

// The columns are name, answer, text from uploadImage and text from uploadVideo. The two differ
// for a 401, where only the video passes on the server's words, and for an empty body, where the
// image lets the parser's own error through.
test.each<[string, FormAnswer | FormFailure, string | RegExp, string]>([
  ['a dead token', refused(401, 'Bye'), 'Session expired', 'Bye'],
  ['a refusal', refused(413, 'Too big'), 'Too big', 'Too big'],
  ['a gateway', { status: 502, text: '<html>' }, 'Upload failed: 502', 'Upload failed: 502'],
  ['nothing', { status: 200, text: '' }, /JSON/, 'Upload failed: invalid response'],
  ['no network', 'network', 'Network request failed', 'Network request failed'],
  ['no end', 'timeout', 'common.requestTimeout', 'common.requestTimeout'],
])('an upload that meets %s', async (_, answer, imageText, videoText) => {
  const { uploadImage, uploadVideo } = setUp(answer);
  await expect(uploadImage({ uri: 'file:a' })).rejects.toThrow(imageText);
  await expect(uploadVideo({ uri: 'file:a' })).rejects.toThrow(videoText);
});

test('only a refused token from the store is removed', async () => {
  const { uploadImage, uploadVideo, session } = setUp(refused(401));
  // Removal depends on the token option being left out, so neither an own token nor null touches
  // the store.
  await uploadImage({ uri: 'file:a', token: 'own' }).catch(() => {});
  await uploadVideo({ uri: 'file:a', token: null }).catch(() => {});
  expect(session.clearAccessToken).not.toHaveBeenCalled();
  await uploadImage({ uri: 'file:a' }).catch(() => {});
  await uploadVideo({ uri: 'file:a' }).catch(() => {});
  expect(session.clearAccessToken).toHaveBeenCalledTimes(2);
});

test('an upload that meets an old token goes out again with the new one', async () => {
  const { uploadVideo, sendForm, session } = setUp({ status: 200, text: '{"code":0}' });
  session.replaceToken.mockResolvedValue({ kind: 'renewed', token: 'new' });
  // Only the first form meets the 401; the second falls back to the answer given to setUp.
  sendForm.mockResolvedValueOnce(refused(401));
  expect(await uploadVideo({ uri: 'file:a', token: 'own' })).toEqual({ code: 0 });
  expect(sendForm.mock.calls.map(([{ token }]) => token)).toEqual(['own', 'new']);
  expect(session.clearAccessToken).not.toHaveBeenCalled();
});

test('an upload can be cancelled while it runs, and leaves a newer one alone', async () => {
  const { uploadVideo, sendForm, cancel } = setUp('aborted');
  const cancelRef: { current: (() => void) | null } = { current: null };
  const abort = new AbortController();
  const newer = () => {};
  sendForm.mockImplementation(async ({ onStart }) => {
    onStart(cancel);
    // The upload has put its cancel function into the ref before the form is sent, so it can be
    // called from here.
    cancelRef.current?.();
    expect(cancel).toHaveBeenCalledTimes(1);
    abort.abort();
    // Stands for a newer upload that has taken over the ref; the older one must not clear it when
    // it ends.
    cancelRef.current = newer;
    throw 'aborted';
  });
  await expect(uploadVideo({ uri: 'file:a', cancelRef, signal: abort.signal })).rejects.toThrow(
    'upload aborted',
  );
  expect(cancelRef.current).toBe(newer);

  // The signal is aborted before this upload starts, so the count of sent forms stays at 1.
  await expect(uploadVideo({ uri: 'file:a', signal: abort.signal })).rejects.toThrow('aborted');
  expect(sendForm).toHaveBeenCalledTimes(1);
});

test('nothing is sent to another server than the upload began with', async () => {
  const { uploadImage, environment, sendForm } = setUp({ status: 200, text: '{}' });
  // The server is noted during this call itself, before initServerEnv below begins to change it.
  const uploading = uploadImage({ uri: 'file:a', baseUrl: 'https://api.example/api/v1' });
  await Promise.all([
    expect(uploading).rejects.toMatchObject({ code: 'ENVIRONMENT_CHANGED' }),
    environment.initServerEnv(),
  ]);
  expect(sendForm).not.toHaveBeenCalled();
});
