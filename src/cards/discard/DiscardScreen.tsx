/*
 * Puts the card for the Token named in the route above a paged list of earlier discards. Without a
 * tokenAddress only the history is shown. The card gets the list's reload as onChanged, so a
 * discard that succeeds can appear below it. The card is keyed by the address, so another Token
 * mounts a fresh card instead of inheriting the state of the previous one.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { usePages } from '@/loading/usePages';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { listDiscardHistory } from '@/services/api/discard';
import type { DiscardHistoryItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { PagedList } from '@/ui/PagedList';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { DiscardCard } from './DiscardCard';
import { RemovedToken } from './RemovedToken';

/**
 * Stands outside the component so that it stays the same function between renders.
 */
const idOf = ({ id }: DiscardHistoryItem) => id;

/** Gives a Token back to its issuer, and shows those that went back before. */
export function DiscardScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { tokenAddress } = useTextParameters<'/discard'>();
  // The cursor is passed on as it comes, and accepted stands between the server's answer and the
  // pages.
  const history = usePages((cursor) => accepted(listDiscardHistory(cursor)), [], { idOf });

  return (
    <TitledPage title={t('discard.title')}>
      <PagedList
        pages={history}
        renderItem={(item) => <RemovedToken item={item} />}
        empty={t('discard.empty')}
        retryInvitation={t('discard.retry')}
        retryTestID="discard-history-retry"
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
      />
    </TitledPage>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  content: { padding: spacing.lg, gap: spacing.md },
  header: { gap: spacing._2xl },
}));
