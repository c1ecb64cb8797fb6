import { useEffect, useState, useSyncExternalStore } from 'react';
import { FlatList, View } from 'react-native';

import { replaceRoute } from '@/platform/navigation';
import { listVuskNotices, markAllVuskNoticesRead } from '@/services/api/notices';
import type { VuskNotice } from '@/services/api/types';
import { useFinancialRuns } from '@/session';
import { Pull } from '@/ui/Pull';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { ReadAllButton } from '../notices/ReadAllButton';
import { createNoticeList } from './createNoticeList';
import { MerchantNoticesPage } from './MerchantNoticesPage';
import { StateView } from './StateView';
import { WalletNoticeRow } from './WalletNoticeRow';

/** What happens to the wallets of merchants for whom the account acts. */
export const WalletNoticeScreen = () => (
  <MerchantNoticesPage>
    <Notices />
  </MerchantNoticesPage>
);

const idOf = ({ id }: VuskNotice) => id;

function Notices() {
  const { colors } = useTheme();
  const styles = useStyles();
  const runs = useFinancialRuns();
  const [list] = useState(() =>
    createNoticeList(runs, { listVuskNotices, markAllVuskNoticesRead }),
  );
  useEffect(() => void list.load(), [list]);
  const state = useSyncExternalStore(list.subscribe, list.getSnapshot);
  const [isReadingAll, setReadingAll] = useState(false);

  if (state.phase !== 'ready') {
    return (
      <StateView phase={state.phase} retry={list.load} signIn={() => replaceRoute('/login')} />
    );
  }
  async function readAll() {
    setReadingAll(true);
    await list.readAll();
    setReadingAll(false);
  }
  return (
    <>
      <View style={styles.actions}>
        <ReadAllButton testID="wallet-notices-read-all" isBusy={isReadingAll} onPress={readAll} />
      </View>
      <FlatList
        testID="wallet-notices-list"
        data={state.notices}
        keyExtractor={idOf}
        renderItem={({ item }) => <WalletNoticeRow notice={item} />}
        contentContainerStyle={styles.content}
        refreshControl={<Pull of={{ refresh: list.load }} />}
        onEndReachedThreshold={0.4}
        onEndReached={list.loadNextPage}
        ListFooterComponent={state.isLoadingMore ? <Spinner color={colors.accent} /> : null}
      />
    </>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  actions: { alignItems: 'flex-start', paddingHorizontal: spacing.lg },
  content: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingBottom: spacing._4xl },
}));
