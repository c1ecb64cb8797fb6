type ChatErrorCode =
  /** The account, the server or the caller's screen changed: whoever asked drops the work silently. */
  | 'MATRIX_SESSION_CHANGED'
  | 'MATRIX_INITIAL_SYNC_TIMEOUT'
  /** The app server gave no place on the chat server. */
  | 'MATRIX_SESSION_MISSING'
  /** The message isn't a failed one of the user's own. */
  | 'MATRIX_RETRY_UNAVAILABLE'
  | 'MATRIX_TRANSACTION_MISMATCH'
  | 'MATRIX_OWNER_UNAVAILABLE'
  | 'MATRIX_OWNER_MISMATCH'
  /** The chat server took a message without naming it. */
  | 'MATRIX_ACK_MISSING';

/** Its code can be read with `getApiErrorCode`, like those of the app server. */
export const chatError = (code: ChatErrorCode) => Object.assign(new Error(code), { code });
