/*
 * Draws one entry of a mixed Discover list, whatever its kind, and gives the list a key for it.
 * DiscoverItem is a union told apart by its kind field, and both discoverKey and DiscoverRow
 * branch on that field, so a new kind has to be handled in both. Recommendations and merchants go
 * to imported components, while found tokens and transactions are drawn by two private ones. A
 * press on a token, transaction or merchant opens a route that gets just an address, hash or id.
 */
import type { ReactElement } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type {
  DiscoverMerchant,
  DiscoverToken,
  RecommendationItem,
  WalletTransaction,
} from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { LIST_METRICS } from '@/ui/listStyles';
import MerchantListRow from '@/ui/MerchantListRow';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { recommendationKey } from '../popular/recommendations';
import { TokenArtwork } from '../TokenArtwork';
import { RecommendationCard } from './RecommendationCard';

/** Whatever the Discover page can list. */
export type DiscoverItem =
  | { kind: 'recommendation'; item: RecommendationItem }
  | { kind: 'token'; token: DiscoverToken }
  | { kind: 'transaction'; transaction: WalletTransaction }
  | { kind: 'letter'; letter: string }
  | { kind: 'issuer'; letter: string; merchant: DiscoverMerchant };

/**
 * The prefix keeps the kinds apart within one list: the letter "7" gives letter:7 and a merchant
 * with the id 7 gives issuer:7, where the bare values would collide. Within a kind, uniqueness
 * rests on the id or address itself.
 */
export function discoverKey(row: DiscoverItem): string {
  if (row.kind === 'recommendation') return recommendationKey(row.item);
  if (row.kind === 'token') return `token:${row.token.contractAddress}`;
  if (row.kind === 'transaction') return `transaction:${row.transaction.id}`;
  return row.kind === 'letter' ? `letter:${row.letter}` : `issuer:${row.merchant.id}`;
}

/**
 * With no default branch, strict null checks make the compiler reject a kind that has no case,
 * because the function could then end without the ReactElement it declares.
 */
export function DiscoverRow({ row }: { row: DiscoverItem }): ReactElement {
  const styles = useStyles();
  switch (row.kind) {
    case 'recommendation':
      return <RecommendationCard item={row.item} />;
    case 'token':
      return <FoundToken token={row.token} />;
    case 'transaction':
      return <FoundTransaction transaction={row.transaction} />;
    case 'letter':
      return (
        <AppText role="heading" preset="headline" style={styles.letter}>
          {row.letter}
        </AppText>
      );
    // The wrapping View holds back LETTER_BAR_WIDTH on the right, so neither the row nor its press
    // area reaches into that strip.
    case 'issuer': {
      const { id, name, address, logoUrl } = row.merchant;
      return (
        <View style={styles.besideLetters}>
          <MerchantListRow
            name={name}
            logoUrl={logoUrl}
            address={address}
            divider="fullDashed"
            onPress={() => openRoute('/merchant-detail', { id })}
          />
        </View>
      );
    }
  }
}

/**
 * Without an imageUrl the picture column is dropped and the texts, having flex 1, take its width.
 * A tokenType that has no translation is shown as it stands, so an unknown type "x" named Latte
 * reads "x · Latte".
 */
function FoundToken({ token }: { token: DiscoverToken }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { contractAddress, name, tokenType, imageUrl, merchantName } = token;
  return (
    <Pressable
      testID={`discover-asset-${contractAddress}`}
      role="button"
      onPress={() => openRoute('/card-detail', { address: contractAddress })}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {imageUrl ? (
        <View style={styles.picture}>
          <TokenArtwork url={imageUrl} testID={`discover-asset-image-${contractAddress}`} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <AppText preset="headline" numberOfLines={2}>
          {`${t(`cardType.${tokenType}`, { defaultValue: tokenType })} · ${name}`}
        </AppText>
        {merchantName ? (
          <AppText preset="footnote" style={styles.muted}>
            {merchantName}
          </AppText>
        ) : null}
      </View>
    </Pressable>
  );
}

/**
 * The title falls back to the hash for an empty token name as well as a missing one, hence || and
 * not ??. Just the direction 'in' gets a plus: an amount of 5 reads +5 then, and -5 otherwise. The
 * route receives the hash, which the history screen passes to its list as the one to look for.
 */
function FoundTransaction({ transaction }: { transaction: WalletTransaction }) {
  const { colors } = useTheme();
  const styles = useStyles();
  const { id, txHash, token, direction, amount } = transaction;
  return (
    <Pressable
      testID={`discover-transaction-${id}`}
      role="button"
      onPress={() => openRoute('/transaction-history', { tx: txHash })}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <AppIcon name="wallet" size={24} color={colors.textMuted} />
      <View style={styles.texts}>
        <AppText preset="headline" numberOfLines={1}>
          {token?.name || txHash}
        </AppText>
        <AppText preset="footnote" style={styles.muted}>
          {`${direction === 'in' ? '+' : '-'}${amount}`}
        </AppText>
      </View>
    </Pressable>
  );
}

const LETTER_BAR_WIDTH = 28;

/**
 * The minimum height keeps a row without a picture large enough to press, and the fixed picture
 * width lines up the texts of those rows that have one.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  letter: {
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingTop: spacing.lg,
    paddingBottom: spacing.xs,
  },
  besideLetters: { paddingRight: LETTER_BAR_WIDTH },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: minTouchTarget(),
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingVertical: spacing.md,
  },
  pressed: { backgroundColor: colors.surfaceMuted },
  picture: { width: 96 },
  texts: { flex: 1 },
  muted: { color: colors.textMuted },
}));
