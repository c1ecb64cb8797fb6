import type { TextStyle } from 'react-native';

type Badge = { tabBarBadge?: string; tabBarBadgeStyle?: TextStyle };

// Held at its left edge: a longer number grows away from the icon, not over it.
const place: TextStyle = { start: 17, end: undefined };
const counter: TextStyle = {
  ...place,
  minWidth: 16,
  height: 16,
  paddingHorizontal: 3,
  fontSize: 10,
  lineHeight: 15,
  fontFamily: 'Inter_600SemiBold',
  textAlignVertical: 'center',
};
const dot: TextStyle = { ...place, start: 22, minWidth: 8, width: 8, height: 8, borderRadius: 4 };

/** Unread messages count; friend requests only show that there are some, and only without messages. */
export function messagesBadge(unreadMessages: number, friendRequests: number): Badge {
  if (unreadMessages > 0) {
    const tabBarBadge = unreadMessages > 99 ? '99+' : String(unreadMessages);
    return { tabBarBadge, tabBarBadgeStyle: counter };
  }
  return friendRequests > 0 ? { tabBarBadge: '', tabBarBadgeStyle: dot } : {};
}
