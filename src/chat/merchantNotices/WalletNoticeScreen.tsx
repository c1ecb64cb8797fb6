/*
 * Lists the notices page by page and lets the user mark them all as read. An answer that says the
 * notices are unavailable is turned into an error, so that it takes the same way as a failed call.
 * The errors of marking and of the list are then searched for one that means an end, and that
 * replaces the whole list. The rest are left to the list, except that an outdated one is first
 * read again from its start.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useFinancialAction } from '@/loading/useAction';
import { type LoadedPages, usePages } from '@/loading/usePages';
import { accepted } from '@/services/api/accepted';
import type { Caller } from '@/services/api/caller';
import { listVuskNotices, markAllVuskNoticesRead } from '@/services/api/notices';
import type { VuskNotice } from '@/services/api/types';
import { PagedList } from '@/ui/PagedList';
import { themedStyles } from '@/ui/theme';

import { ReadAllButton } from '../notices/ReadAllButton';
import { MerchantNoticesPage } from './MerchantNoticesPage';
import { isListOutdated, noticesEndAfter, noticesUnavailable } from './noticesEnd';
import { NoticesEndView } from './NoticesEndView';
import { WalletNoticeRow } from './WalletNoticeRow';

/** What happens to the wallets of merchants for whom the account acts. */
export const WalletNoticeScreen = () => (
  <MerchantNoticesPage>
    <Notices />
  </MerchantNoticesPage>
);

const idOf = ({ id }: VuskNotice) => id;

/**
 * An accepted answer can still say that there is nothing to show; returned as it is, it would look
 * like an ordinary page.
 */
async function loadPage(cursor: string | undefined, caller: Caller) {
  const page = await accepted(listVuskNotices(cursor, caller));
  if (!page.available) throw noticesUnavailable();
  return page;
}

function Notices() {
  const { t } = useTranslation();
  const styles = useStyles();
  const notices = usePages(loadPage, [], { idOf, isFinancial: true });
  const reading = useFinancialAction();
  useFreshStart(notices);

  // The first end found wins, with the error of marking ahead of those of the list. map also
  // passes the index, so noticesEndAfter can't take a second parameter without a change here. The
  // hooks stand above, since the return below must not skip any of them.
  const end = [reading.error, ...errorsOf(notices)].map(noticesEndAfter).find(Boolean);
  if (end) {
    // Both sources of an end are cleared, as an old error of marking would outlast a good refresh.
    const startOver = () => {
      reading.forgetError();
      void notices.refresh();
    };
    return <NoticesEndView end={end} onRetry={startOver} />;
  }

  const readAll = () =>
    reading.run(
      ({ owner }) => accepted(markAllVuskNoticesRead(owner)),
      () => {
        // Runs after the server has accepted the marking and spares a new load. The phone's time
        // stands in for the unread ones; those already read keep their time and their object, so
        // their rows needn't be drawn again.
        const readAt = new Date().toISOString();
        notices.update((items) => items.map((item) => (item.readAt ? item : { ...item, readAt })));
      },
    );
  return (
    <>
      {notices.phase === 'ready' && notices.items.length > 0 && (
        <View style={styles.actions}>
          <ReadAllButton
            testID="wallet-notices-read-all"
            isBusy={reading.isBusy}
            onPress={readAll}
          />
        </View>
      )}
      <PagedList
        testID="wallet-notices-list"
        pages={notices}
        renderItem={(notice) => <WalletNoticeRow notice={notice} />}
        empty={t('walletNotices.empty')}
        failedMessage={t('walletNotices.loadError')}
        nextPageFailedMessage={t('walletNotices.loadError')}
        contentContainerStyle={styles.content}
      />
    </>
  );
}

/**
 * A list that failed has just the one error. One that is ready can carry two at once, and that of
 * the refresh goes first; in other phases there are none.
 */
function errorsOf(pages: LoadedPages<VuskNotice>): unknown[] {
  if (pages.phase === 'failed') return [pages.error];
  return pages.phase === 'ready' ? [pages.refreshError, pages.nextPageError] : [];
}

/** Reads an outdated list from its start; when that is no help, the next page waits for a press. */
function useFreshStart(pages: LoadedPages<VuskNotice>) {
  // Never set back, so a list that is outdated again after the refresh can't send it round in
  // circles. The frame unmounts the list when another page covers it, and with that comes a new
  // chance.
  const hasStartedAgain = useRef(false);
  const { refresh } = pages;
  const isDue = pages.phase === 'ready' && isListOutdated(pages.nextPageError);
  useEffect(() => {
    if (!isDue || hasStartedAgain.current) return;
    hasStartedAgain.current = true;
    void refresh();
  }, [isDue, refresh]);
}

const useStyles = themedStyles(({ spacing }) => ({
  actions: { alignItems: 'flex-start', paddingHorizontal: spacing.lg },
  content: { gap: spacing.md, paddingHorizontal: spacing.lg },
}));
