import { createSignal } from '@/store/createSignal';

/** A pull also asks again for pictures that couldn't be had. */
export const { notify: retryPictures, subscribe: onRetryPictures } = createSignal();
