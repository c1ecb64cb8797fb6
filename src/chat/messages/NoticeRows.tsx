/*
 * Turns two sources of notices into rows of the same look, each leading to its own route. The
 * first merges the notice summary with the bot's room through noticeCentre and always gives a row.
 * The second depends on its entry and can be a row, a line for trying again, or nothing.
 */
import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { NoticeSummary } from '@/services/api/types';
import type { ConversationSummary } from '@/services/matrix';
import { walletNoticeTitle } from '@/services/notices';
import { RetryLine } from '@/ui/RetryLine';

import { noticeCentre } from './noticeCentre';
import { NoticeRow } from './NoticeRow';
import { readQuietly } from './readQuietly';
import type { MerchantNoticesEntry } from './useMerchantNoticesEntry';

type NoticeCentreProps = {
  summary: NoticeSummary | null;
  conversations: readonly ConversationSummary[];
  noticeRoomId: string | undefined;
  now: number;
};

export function NoticeCentreRow({ now, ...sources }: NoticeCentreProps) {
  const { t } = useTranslation();
  const { text, at, hasUnread } = noticeCentre(sources, t);
  const { noticeRoomId } = sources;
  return (
    <NoticeRow
      testIDs={noticeCentreIds}
      title={t('chatx.noticeCenter')}
      subtitle={text}
      at={at}
      now={now}
      hasUnread={hasUnread}
      onPress={() => {
        // Reading is started but not awaited, and readQuietly swallows a rejection, so neither a
        // slow nor a failed call keeps the list from opening. Without a known room there is
        // nothing to mark.
        if (noticeRoomId) readQuietly(noticeRoomId);
        openRoute('/personal-notices');
      }}
    />
  );
}

const noticeCentreIds = {
  row: 'conversation-notice-center',
  icon: 'conversation-notice-icon',
  dot: 'conversation-notice-dot',
};

export function MerchantNoticesRow({ entry, now }: { entry: MerchantNoticesEntry; now: number }) {
  const { t } = useTranslation();
  // This has to come before the check for a summary: an entry with an error carries no summary, so
  // the other order would draw nothing and hide the way to try again.
  if (entry.hasFailed) {
    return (
      <RetryLine
        testID="conversation-vusk-retry"
        message={t('walletNotices.loadError')}
        onRetry={entry.refresh}
      />
    );
  }
  if (!entry.summary) return null;
  // A summary can come without a last notice. The row then shows the text for an empty list, and
  // its time becomes NaN, which RowTexts leaves out.
  const { lastNotice, unreadCount } = entry.summary;
  return (
    <NoticeRow
      testIDs={merchantNoticesIds}
      title={t('walletNotices.vuskEntry')}
      subtitle={
        lastNotice
          ? `${walletNoticeTitle(lastNotice, t)} · ${lastNotice.merchantName}`
          : t('walletNotices.empty')
      }
      at={Date.parse(lastNotice?.createdAt ?? '')}
      now={now}
      hasUnread={unreadCount > 0}
      onPress={() => openRoute('/wallet-notices')}
    />
  );
}

const merchantNoticesIds = {
  row: 'conversation-vusk-notices',
  icon: 'conversation-vusk-icon',
  dot: 'conversation-vusk-unread',
};
