/*
 * Runs sendForm against a hand-made XMLHttpRequest that reports progress and then loads at once,
 * all inside send.
 */
import { sendForm } from './sendForm';

test('tells the share that was sent, in whole percent', async () => {
  const upload: { onprogress?: (event: { loaded: number; total: number }) => void } = {};
  const xhr = {
    upload,
    status: 200,
    responseText: 'ok',
    onload: () => {},
    open: jest.fn(),
    setRequestHeader: jest.fn(),
    send() {
      // A total of 0 must give no share; 1 of 3 rounds to 33 and 1 of 2 is 50.
      upload.onprogress?.({ loaded: 1, total: 0 });
      upload.onprogress?.({ loaded: 1, total: 3 });
      upload.onprogress?.({ loaded: 1, total: 2 });
      // By now sendForm has put its own handler in place of the empty one.
      this.onload();
    },
  };
  globalThis.XMLHttpRequest = jest.fn(() => xhr) as unknown as typeof XMLHttpRequest;
  const shares: number[] = [];
  const answer = await sendForm({
    url: 'https://api.example/upload/video',
    token: 'own',
    form: new FormData(),
    timeoutMs: 1,
    onProgress: (percent) => shares.push(percent),
    onStart: () => {},
  });
  expect(answer).toEqual({ status: 200, text: 'ok' });
  expect(shares).toEqual([33, 50]);
  // The exact list also proves that no Content-Type was set.
  expect(xhr.setRequestHeader.mock.calls).toEqual([['Authorization', 'Bearer own']]);
});
