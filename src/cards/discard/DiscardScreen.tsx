import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { type LoadedPages, usePages } from '@/loading/usePages';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { listDiscardHistory } from '@/services/api/discard';
import type { DiscardHistoryItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { InlineButton } from '@/ui/form/InlineButton';
import NavBar from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { DiscardCard } from './DiscardCard';
import { RemovedToken } from './RemovedToken';

const idOf = ({ id }: DiscardHistoryItem) => id;

/** Gives a Token back to its issuer, and shows those that went back before. */
export function DiscardScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { tokenAddress } = useTextParameters<'/discard'>();
  const history = usePages((cursor) => accepted(listDiscardHistory(cursor)), [], { idOf });

  return (
    <View style={styles.page}>
      <NavBar title={t('discard.title')} onBack={goBack} />
      <FlatList
        data={history.phase === 'ready' ? history.items : []}
        keyExtractor={idOf}
        renderItem={({ item }) => <RemovedToken item={item} />}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        ListHeaderComponent={
          <View style={styles.header}>
            {tokenAddress ? (
              <DiscardCard
                key={tokenAddress}
                tokenAddress={tokenAddress}
                onChanged={history.reload}
              />
            ) : null}
            <AppText role="heading" preset="headline">
              {t('discard.history')}
            </AppText>
          </View>
        }
        ListFooterComponent={<HistoryEnd history={history} />}
      />
    </View>
  );
}

/** Under the Tokens: further ones, or why there are none. */
function HistoryEnd({ history }: { history: LoadedPages<DiscardHistoryItem> }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const isReady = history.phase === 'ready';
  if (history.phase === 'loading' || (isReady && history.nextPage === 'loading')) {
    return <Spinner color={colors.accent} />;
  }
  const hasFailed = !isReady || history.refreshError !== undefined || history.nextPage === 'failed';
  return (
    <>
      {isReady && !hasFailed && history.items.length === 0 && (
        <AppText style={styles.empty}>{t('discard.empty')}</AppText>
      )}
      {hasFailed && (
        <InlineButton
          testID="discard-history-retry"
          label={t('discard.retry')}
          onPress={history.refresh}
        />
      )}
      {isReady && history.nextPage !== 'none' && (
        <InlineButton
          testID="discard-history-more"
          label={t('discard.more')}
          onPress={history.nextPage === 'failed' ? history.retryNextPage : history.loadNextPage}
        />
      )}
    </>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { padding: spacing.lg, gap: spacing.md },
  header: { gap: spacing._2xl },
  empty: { color: colors.textMuted },
}));
