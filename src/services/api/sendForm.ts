export type SendForm = typeof sendForm;

export type FormAnswer = { status: number; text: string };

/** Why a form got no answer. */
export type FormFailure = 'aborted' | 'timeout' | 'network';

/**
 * Posts a form. By XMLHttpRequest, because only that tells its progress, and because on the phone
 * only that sends files. Rejects with a `FormFailure`.
 */
export function sendForm(request: {
  url: string;
  token: string | null;
  form: FormData;
  timeoutMs: number;
  onProgress?: (percent: number) => void;
  /** Receives the function that stops the request. */
  onStart: (cancel: () => void) => void;
}): Promise<FormAnswer> {
  const { url, token, form, timeoutMs, onProgress, onStart } = request;
  return new Promise((resolve, reject: (reason: FormFailure) => void) => {
    const xhr = new XMLHttpRequest();
    xhr.open('POST', url);
    xhr.timeout = timeoutMs;
    // No Content-Type: only the sender knows the boundary between the parts.
    if (token) xhr.setRequestHeader('Authorization', `Bearer ${token}`);
    if (onProgress) {
      xhr.upload.onprogress = ({ loaded, total }) => {
        if (total > 0) onProgress(Math.round((loaded / total) * 100));
      };
    }
    xhr.onload = () => resolve({ status: xhr.status, text: xhr.responseText });
    xhr.onabort = () => reject('aborted');
    xhr.ontimeout = () => reject('timeout');
    xhr.onerror = () => reject('network');
    onStart(() => xhr.abort());
    xhr.send(form);
  });
}
