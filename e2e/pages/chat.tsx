import { Text } from 'react-native';

import { openRoute } from '@/platform/navigation';
import { acceptChatFriendRequest, getChatFriendRequests } from '@/services/api/friends';
import * as chat from '@/services/matrix';
import { authStore } from '@/session';

const tools = {
  ...chat,
  authStore,
  openRoute,
  friends: { acceptChatFriendRequest, getChatFriendRequests },
};
export type ChatTools = typeof tools;

/** Hands the chat to the tests: no screen is needed to see whether it works. */
export default function ChatPage() {
  Object.assign(globalThis, { chat: tools });
  return <Text>The chat is ready</Text>;
}
