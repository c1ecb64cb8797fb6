/*
 * Shows a person's Tokens as a strip of cards that scrolls sideways inside the profile header.
 * Each asset is turned into the general entity shape that the ledger's cards take, with the
 * merchant's name as the subtitle.
 */
import { FlatList, View } from 'react-native';

import type { LedgerUserProfile } from '@/services/api/types';
import { themedStyles } from '@/ui/theme';

import { CARD_PADDING } from '../../entries/EntryCard';
import { LedgerEntityCard } from '../../posts/LedgerEntityCard';

/**
 * NonNullable removes a missing list only, so the caller must check for one; empty entries inside
 * the list are filtered out before the keys are read.
 */
type Assets = NonNullable<LedgerUserProfile['heldAssets']>;

/**
 * Serves as the list key, so an address may occur only once per person.
 */
const idOf = ({ tokenAddress }: Assets[number]) => tokenAddress;

/** The Tokens that the person holds, side by side. */
export function HeldAssets({ assets }: { assets: Assets }) {
  const styles = useStyles();
  return (
    <FlatList
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.strip}
      data={assets.filter((asset) => !!asset)}
      keyExtractor={idOf}
      initialNumToRender={4}
      windowSize={5}
      renderItem={({ item: { tokenAddress, name, imageUrl, merchantName } }) => (
        <View style={styles.card}>
          <LedgerEntityCard
            testID={`profile-held-asset-${tokenAddress}`}
            entity={{
              kind: 'TOKEN',
              id: tokenAddress,
              title: name ?? '',
              imageUrl,
              subtitle: merchantName,
            }}
          />
        </View>
      )}
    />
  );
}

/**
 * A fixed width is needed because a horizontal list gives its cards no width to fill.
 */
const useStyles = themedStyles(({ spacing }) => ({
  strip: { paddingHorizontal: CARD_PADDING, paddingVertical: spacing.md, gap: spacing.md },
  card: { width: 200 },
}));
