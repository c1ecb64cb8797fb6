import type { TextKey } from '@/i18n';
import { getApiErrorCode } from '@/services/api/apiError';

const texts = new Map<string, TextKey>([
  ['FRIEND_REQUESTS_CLOSED', 'chatx.requestsClosed'],
  ['FRIEND_CHANNEL_DISABLED', 'chatx.requestChannelDisabled'],
  ['ALREADY_FRIENDS', 'chatx.requestAlreadyFriends'],
  ['USER_NOT_FOUND', 'chatx.requestUserUnavailable'],
  ['User not found', 'chatx.requestUserUnavailable'],
]);

/** Why somebody could not be asked. Some refusals of the server have no code, only their words. */
export function requestErrorMessageKey(error: unknown): TextKey {
  const reason = getApiErrorCode(error) ?? (error instanceof Error ? error.message : '');
  return texts.get(reason) ?? 'chatx.requestFailed';
}
