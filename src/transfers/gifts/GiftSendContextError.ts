export type GiftSendContextErrorCode =
  | 'INVALID_ROUTE'
  | 'SESSION_UNAVAILABLE'
  | 'SESSION_CHANGED'
  | 'ASSETS_UNAVAILABLE'
  | 'FRIEND_UNAVAILABLE';

export class GiftSendContextError extends Error {
  override readonly name = 'GiftSendContextError'; // its message is no text for people

  constructor(readonly code: GiftSendContextErrorCode) {
    super(code);
  }
}
