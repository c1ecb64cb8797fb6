/*
 * Shows the account's notices as a paged list and decides where a press leads. A press marks the
 * notice read first, then opens either the sheet on this page, for a wallet notice, or the page of
 * its target. The pages and the read marks come from one hook, so a notice that gets marked is
 * redrawn in the list; the component itself keeps only the notice for the sheet.
 */
import { useCallback, useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openAddress, openRoute } from '@/platform/navigation';
import type { ConsumerNotice } from '@/services/api/types';
import { InlineButton } from '@/ui/form/InlineButton';
import { PagedList } from '@/ui/PagedList';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { NoticeTransactionSheet } from './NoticeTransactionSheet';
import { PersonalNoticeRow } from './PersonalNoticeRow';
import { isAboutWallet, noticeTarget } from './personalNotices';
import { ReadAllButton } from './ReadAllButton';
import { usePersonalNotices } from './usePersonalNotices';

/** Everything that the account is told: about its wallet, its tickets, its friends and its posts. */
export function PersonalNoticesScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { pages, read, readAll, isReadingAll } = usePersonalNotices();
  // The notice as it was when pressed: marking it read replaces the object in the list, not this
  // one. Undefined means that none is selected.
  const [selected, setSelected] = useState<ConsumerNotice>();

  // Stable as long as `read` is, because the rows are memoised and a new function would draw them
  // all again.
  const open = useCallback(
    (notice: ConsumerNotice) => {
      read(notice);
      if (isAboutWallet(notice)) setSelected(notice);
      else openAddress(noticeTarget(notice));
    },
    [read],
  );
  const openSender = useCallback(
    (notice: ConsumerNotice) => {
      read(notice);
      const { actor, merchant } = notice;
      // The row's avatar can't be pressed when both are missing, so without an actor there is a
      // merchant.
      if (actor) openRoute('/user-profile', { id: actor.id });
      else openRoute('/merchant-detail', { id: merchant?.id });
    },
    [read],
  );

  return (
    <TitledPage material="chrome" title={t('chatx.noticeCenter')}>
      <View style={styles.actions}>
        <ReadAllButton testID="personal-notices-read-all" isBusy={isReadingAll} onPress={readAll} />
        <InlineButton
          label={t('noticeCenter.bills')}
          onPress={() => openRoute('/transaction-history')}
        />
      </View>
      <PagedList
        pages={pages}
        renderItem={(notice) => (
          <PersonalNoticeRow notice={notice} onPress={open} onPressSender={openSender} />
        )}
        empty={t('chatx.noticeEmpty')}
        failedMessage={t('walletNotices.loadError')}
        nextPageFailedMessage={t('walletNotices.loadError')}
        onEndReachedThreshold={0.4}
      />
      <NoticeTransactionSheet notice={selected} onClose={() => setSelected(undefined)} />
    </TitledPage>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  actions: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: spacing.lg,
  },
}));
