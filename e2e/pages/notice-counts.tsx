/*
 * Shows the personal and the consumer unread count side by side, with one button that marks the
 * personal activity as read and one that announces a change, so that the counts are fetched again.
 */
import { Button, View } from 'react-native';

import {
  acknowledgePersonalActivity,
  notifyPersonalNoticeChanges,
  useConsumerNoticeSummary,
  usePersonalNoticeSummary,
} from '@/services/notices';
import { authStore } from '@/session';
import { AppText } from '@/ui/AppText';

/**
 * Without a session nothing is acknowledged.
 */
async function readEverything() {
  const session = await authStore.prepareFinancialSession();
  if (session) await acknowledgePersonalActivity(session, { isActive: () => true });
}

/** How much is new, as the wallet home and the messages tab learn it. */
export default function NoticeCountsPage() {
  // While a summary is absent the page shows "?"; a count of 0 is shown as 0, because ?? replaces
  // only null and undefined.
  const personal = usePersonalNoticeSummary();
  const consumer = useConsumerNoticeSummary();
  return (
    <View>
      <AppText testID="personal">{personal?.unreadCount ?? '?'}</AppText>
      <AppText testID="consumer">{consumer?.unreadCount ?? '?'}</AppText>
      <Button title="Read everything" onPress={readEverything} />
      <Button title="Look again" onPress={notifyPersonalNoticeChanges} />
    </View>
  );
}
