/*
 * Lets the giver pick a Token for a friend, then opens the customize step with that Token's
 * address. The outer component keeps what survives a new round, namely the open merchant, while
 * TokenChoice holds the selection and the loading and is mounted afresh whenever the round
 * changes. The loaded assets are grouped by merchant and listed, and the button stays disabled
 * until an address has been chosen.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { groupEffectiveAssetsByMerchant } from '@/tokens/selectAssets';
import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { openRouteOnce } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import type { Address } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { LoadingPage } from '@/ui/LoadingPage';
import { LongList } from '@/ui/longList';
import { RetryPage } from '@/ui/RetryPage';
import { themedStyles } from '@/ui/theme';

import { friendName } from './friendNames';
import { GiftPage } from './GiftPage';
import { loadGiftSendContext } from './loadGiftSendContext';
import { MerchantTokens } from './MerchantTokens';
import { useRounds } from './useRounds';

/** The first step of giving: which Token. Whoever comes back to it chooses anew. */
export function SelectGiftCardScreen() {
  // The round is the key of TokenChoice, so a new one throws away the chosen Token and starts the
  // loading again. Retrying after a failure uses the same path.
  const [round, startOver] = useRounds();
  // Kept above the keyed component so that the merchant somebody had open is still open after a
  // new round. Only one can be: opening another replaces the id, and toggling the same one clears
  // it.
  const [expandedId, setExpandedId] = useState<string>();
  return (
    <TokenChoice
      key={round}
      expandedId={expandedId}
      onToggle={(id) => setExpandedId(id === expandedId ? undefined : id)}
      startOver={startOver}
    />
  );
}

type Props = {
  expandedId: string | undefined;
  onToggle: (merchantId: string) => void;
  startOver: () => void;
};

function TokenChoice({ expandedId, onToggle, startOver }: Props) {
  const { t } = useTranslation();
  const { roomId, peerUserId, peerName } = useTextParameters<'/select-gift-card'>();
  // Only a tap in the loaded list sets this, so an address implies that the context was ready when
  // it was chosen.
  const [tokenAddress, setTokenAddress] = useState<Address>();
  const context = useLoaded(() => loadGiftSendContext(roomId, peerUserId), [roomId, peerUserId], {
    isFinancial: true,
  });
  // Before the context is ready the empty object leaves both undefined, which the code below has
  // to allow for.
  const { friend, assets } = context.phase === 'ready' ? context.data : {};
  // The fallback to an empty list sits inside the memo on purpose: as a dependency, a new [] on
  // each render would make it group again every time.
  const groups = useMemo(() => groupEffectiveAssetsByMerchant(assets ?? []), [assets]);

  // The loaded friend's name goes first, then the name from the route, then an empty string. If
  // friendName gives "" and the route says "Bob", the next step gets "Bob".
  const goOn = () =>
    openRouteOnce('/customize-gift-card', {
      tokenAddress,
      roomId,
      peerUserId,
      peerName: (friend && friendName(friend)) || peerName || '',
    });

  // extraData tells the list that its rows also depend on the open merchant and the chosen Token.
  // The groups stay the same object when those change, so without it the rows could keep showing
  // the old state.
  return (
    <GiftPage
      step="select"
      action={{
        testID: 'select-gift-card-next',
        label: t('giftCard.nextCustomize'),
        isBusy: false,
        disabled: !tokenAddress,
        onPress: goOn,
      }}
    >
      {context.phase === 'loading' ? (
        <LoadingPage />
      ) : context.phase === 'failed' ? (
        <RetryPage
          buttonTestID="select-gift-card-retry"
          message={t('giftCard.loadFailed')}
          onRetry={startOver}
        />
      ) : groups.length === 0 ? (
        <NothingToGive />
      ) : (
        <LongList
          testID="select-gift-card-list"
          data={groups}
          keyExtractor={({ merchant }) => merchant.id}
          extraData={[expandedId, tokenAddress]}
          renderItem={({ item }) => (
            <MerchantTokens
              group={item}
              isExpanded={item.merchant.id === expandedId}
              chosen={tokenAddress}
              onToggle={onToggle}
              onChoose={setTokenAddress}
            />
          )}
        />
      )}
    </GiftPage>
  );
}

function NothingToGive() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.nothing}>
      <AppText preset="headline" style={styles.centred}>
        {t('giftCard.noneOwned')}
      </AppText>
      <AppText preset="subhead" style={[styles.centred, styles.muted]}>
        {t('giftCard.noneOwnedHint')}
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  nothing: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._4xl,
    gap: spacing.sm,
  },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
}));
