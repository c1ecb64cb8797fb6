/*
 * Shows the merchant's feed with the entries of one Token gathered into one card. Entries go from
 * the page's feed store through groupFeed, which joins them with the listed Tokens, and FeedCard
 * then picks how to draw a group by how much is known of it. Claims are handled by one useClaims
 * here, whose result is handed down to the cards.
 */
import { useMemo, useSyncExternalStore } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatConversationTime } from '@/i18n/dates';
import { useClock } from '@/loading/useClock';
import { AppText } from '@/ui/AppText';
import { TOKEN_ARTWORK_FRAME } from '@/ui/media/frames';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { TokenBalanceCard } from '../../tokens/TokenBalanceCard';
import { AirdropFooter } from '../airdrops/AirdropFooter';
import { AirdropRow } from '../airdrops/AirdropRow';
import { GrowingList } from '../GrowingList';
import { goToAirdropTask, goToCard } from '../openToken';
import type { MerchantPage } from '../page/createMerchantPage';
import type { MerchantTokens } from '../page/listTokens';
import { useClaims } from '../page/useClaims';
import { chooseAirdrop, type FeedGroup, groupFeed } from './feedGroups';

type Props = { page: MerchantPage; merchantId: string; tokens: MerchantTokens };

/** What the merchant has done lately, Token by Token. */
export function FeedList({ page, merchantId, tokens }: Props) {
  const { t } = useTranslation();
  const feed = useSyncExternalStore(page.feed.subscribe, page.feed.getSnapshot);
  const claims = useClaims(page);
  // Grouping walks through all loaded entries, so it runs again only when entries or Tokens
  // change. Newly loaded entries may join a group that is already on screen, which keeps its key
  // as long as they bring no new logical id for it.
  const groups = useMemo(() => groupFeed(feed.items, tokens.byAddress), [feed.items, tokens]);
  return (
    <GrowingList
      state={feed}
      onMore={page.feed.loadMore}
      empty={t('issuer.feedEmpty')}
      testIDPrefix="issuer-feed"
    >
      {groups.map((group) => (
        <FeedCard key={group.key} group={group} merchantId={merchantId} claims={claims} />
      ))}
    </GrowingList>
  );
}

type CardProps = { group: FeedGroup; merchantId: string; claims: ReturnType<typeof useClaims> };

function FeedCard({ group, merchantId, claims }: CardProps) {
  const styles = useStyles();
  const { withNews, isClaiming, onClaim } = claims;
  const { key, address, card, first } = group;
  // The news must go in before the choice, because the choice goes by status: of an airdrop that
  // is CLAIMED and one that is CLAIMABLE, the second is offered.
  const airdrop = chooseAirdrop({ first, airdrops: group.airdrops.map(withNews) });
  // Undefined when the group offers no airdrop, for instance when all of them are expired and its
  // first entry is of another kind. The footer is then left out.
  const claim = airdrop && { airdrop, isClaiming: isClaiming(airdrop), onClaim };
  // A known Token gets its card, with a claim footer if there is an airdrop. Failing that, an
  // airdrop gets a full row, and what remains gets a plain one. A tap leads to the airdrop where
  // there is one, otherwise to the Token, and a plain row without an address can't be pressed.
  return (
    <View testID={`issuer-feed-asset-${key}`} style={styles.group}>
      {card ? (
        <>
          <TokenBalanceCard
            compact
            balance={card}
            onPress={(ofCard) =>
              airdrop
                ? // Of a Token that was issued anew, the airdrop gives the former one.
                  goToAirdropTask(merchantId, airdrop.tokenAddress || ofCard, airdrop.id)
                : goToCard(ofCard)
            }
          />
          {claim && <AirdropFooter {...claim} />}
        </>
      ) : claim ? (
        <AirdropRow
          {...claim}
          onOpen={({ id, tokenAddress }) => goToAirdropTask(merchantId, tokenAddress, id)}
        />
      ) : (
        <PlainRow group={group} onPress={address ? () => goToCard(address) : undefined} />
      )}
    </View>
  );
}

/** A Token of which no more is known than that it was given away. */
function PlainRow({ group: { first }, onPress }: { group: FeedGroup; onPress?: () => void }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const now = useClock([]);
  // The name comes from the distribution of the first entry; if that is missing, the row shows its
  // time alone. The time is turned into milliseconds, the form in which the clock's value is
  // compared with it.
  return (
    <Pressable
      role="button"
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [styles.plainRow, pressed && styles.pressed]}
    >
      <AppText preset="headline" style={styles.name}>
        {first.distribution?.tokenName}
      </AppText>
      <AppText preset="caption" style={styles.muted}>
        {formatConversationTime(new Date(first.createdAt).getTime(), now, i18n.language, t)}
      </AppText>
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  group: { ...TOKEN_ARTWORK_FRAME, gap: spacing.md },
  plainRow: {
    minHeight: minTouchTarget(),
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
  },
  pressed: { opacity: 0.7 },
  name: { flex: 1 },
  muted: { color: colors.textMuted },
}));
