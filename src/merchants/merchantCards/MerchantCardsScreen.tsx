/*
 * Loads one merchant by the id in the route and lists its Tokens as cards, below a line with its
 * name and logo. The screen shows a loading page in the first phase and hands each later phase to
 * `TokenList`. That list decides between cards, an empty note and a failure note, and keeps cards
 * on show under a retry line when a load has failed but Tokens are there. Pressing a card opens
 * the detail route with the contract address.
 */
import { useMemo } from 'react';
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { sortTokenBalancesForDisplay } from '@/tokens/tokenOrder';
import { useTranslation } from '@/i18n';
import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { openRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { getConsumerMerchantDetail } from '@/services/api/merchants';
import type { ConsumerMerchant, TokenBalance } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import Button from '@/ui/Button';
import { LIST_METRICS } from '@/ui/listStyles';
import { LoadingPage } from '@/ui/LoadingPage';
import { NoteCard } from '@/ui/NoteCard';
import { Pull } from '@/ui/Pull';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { TokenBalanceCard } from '../tokens/TokenBalanceCard';

async function loadMerchant(id: string) {
  // An empty id fails before the `try`, so no request is sent and nothing is logged for it.
  if (!id) throw new Error('The address names no merchant.');
  try {
    return await accepted(getConsumerMerchantDetail(id));
  } catch (error) {
    console.error('Failed to load merchant cards:', error);
    // The error has to go on to `useLoaded`; swallowed here, the load would end well with
    // undefined as its merchant.
    throw error;
  }
}

/** All Tokens of one merchant, and how much of each the user holds. */
export function MerchantCardsScreen() {
  const { t } = useTranslation();
  // A route without an id gives the empty string, which `loadMerchant` refuses and which turns
  // `canRetry` off.
  const { id = '' } = useTextParameters<'/merchant-cards'>();
  const merchant = useLoaded(() => loadMerchant(id), [id], { onFocus: true });
  return (
    <TitledPage material="chrome" title={t('screens.myCards')}>
      {merchant.phase === 'loading' ? (
        <LoadingPage />
      ) : (
        <TokenList merchant={merchant} canRetry={id !== ''} />
      )}
    </TitledPage>
  );
}

/**
 * This and the two functions below stand outside the component, so the list gets the same ones on
 * every render, and the memoized card is not drawn again for a new `onPress`.
 */
const addressOf = ({ token }: TokenBalance) => token.contractAddress;
const openToken = (address: string) => openRoute('/card-detail', { address });
const renderToken = ({ item }: { item: TokenBalance }) => <TokenRow balance={item} />;

type ListProps = { merchant: LoadedThing<ConsumerMerchant>; canRetry: boolean };

/**
 * A failure shows in one of two places. With Tokens on hand it is a line above the list; with none
 * it is the list's empty component, where it takes the place of the note that there are no Tokens.
 */
function TokenList({ merchant, canRetry }: ListProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // Outside the ready phase there is no merchant to read, so the header is left out and the list
  // falls back to no Tokens.
  const shown = merchant.phase === 'ready' ? merchant.data : undefined;
  // Sorting runs again only when the merchant brings another `tokenBalances` array, not on each
  // render.
  const tokens = useMemo(
    () => sortTokenBalancesForDisplay(shown?.tokenBalances ?? []),
    [shown?.tokenBalances],
  );
  const hasFailed = hasFailedToLoad(merchant);
  // Without an id a retry could only throw the same error again, so `Failure` gets no handler and
  // leaves its button out.
  const retry = canRetry ? merchant.refresh : undefined;
  return (
    <>
      {hasFailed && tokens.length > 0 && (
        <RetryLine message={t('merchantDetail.loadFailed')} onRetry={merchant.refresh} />
      )}
      <FlatList
        data={tokens}
        keyExtractor={addressOf}
        renderItem={renderToken}
        refreshControl={<Pull of={merchant} />}
        ListHeaderComponent={shown && <MerchantLine merchant={shown} />}
        ListEmptyComponent={hasFailed ? <Failure onRetry={retry} /> : <NoTokens />}
        contentContainerStyle={[styles.list, { paddingBottom: bottom + 24 }]}
      />
    </>
  );
}

/**
 * The frame and side margins belong to this row, not to `TokenBalanceCard`, which brings no outer
 * spacing of its own.
 */
function TokenRow({ balance }: { balance: TokenBalance }) {
  const styles = useStyles();
  return (
    <View style={styles.token}>
      <TokenBalanceCard balance={balance} onPress={openToken} />
    </View>
  );
}

/**
 * A merchant may lack a name: the avatar then gets an empty label, and the heading stays empty.
 */
function MerchantLine({ merchant }: { merchant: ConsumerMerchant }) {
  const styles = useStyles();
  const { name, logoUrl } = merchant;
  return (
    <View style={styles.merchant}>
      <Avatar label={name ?? ''} imageUrl={logoUrl} size={34} />
      <AppText role="heading" preset="headline" style={styles.name}>
        {name}
      </AppText>
    </View>
  );
}

function NoTokens() {
  const { t } = useTranslation();
  return (
    <NoteCard
      icon="card"
      title={t('merchantDetail.noCards')}
      hint={t('merchantDetail.noCardsHint')}
    />
  );
}

function Failure({ onRetry }: { onRetry?: () => void }) {
  const { t } = useTranslation();
  return (
    <NoteCard
      testID="merchant-cards-error"
      title={t('merchantDetail.loadFailed')}
      hint={t('merchantDetail.loadFailedHint')}
    >
      {onRetry && (
        <Button
          testID="merchant-cards-retry"
          variant="secondary"
          fullWidth={false}
          label={t('common.retry')}
          onPress={onRetry}
        />
      )}
    </NoteCard>
  );
}

/**
 * The list has no side padding, so the merchant line and the token frames each set their own.
 * `name` takes the width that the avatar leaves.
 */
const useStyles = themedStyles(({ card, spacing }) => ({
  list: { gap: 10, paddingTop: spacing.lg },
  token: { ...card, marginHorizontal: spacing.lg, padding: spacing.lg },
  merchant: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingBottom: spacing.sm,
  },
  name: { flex: 1 },
}));
