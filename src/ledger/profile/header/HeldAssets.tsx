import { ScrollView, View } from 'react-native';

import type { LedgerUserProfile } from '@/services/api/types';
import { themedStyles } from '@/ui/theme';

import { CARD_PADDING } from '../../entries/EntryCard';
import { LedgerEntityCard } from '../../posts/LedgerEntityCard';

type Props = { assets: NonNullable<LedgerUserProfile['heldAssets']> };

/** The Tokens that the person holds, side by side. */
export function HeldAssets({ assets }: Props) {
  const styles = useStyles();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.strip}
    >
      {assets.map(({ tokenAddress, name, imageUrl, merchantName }) => (
        <View key={tokenAddress} style={styles.card}>
          <LedgerEntityCard
            testID={`profile-held-asset-${tokenAddress}`}
            entity={{
              kind: 'TOKEN',
              id: tokenAddress,
              title: name,
              imageUrl,
              subtitle: merchantName,
            }}
          />
        </View>
      ))}
    </ScrollView>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  strip: { paddingHorizontal: CARD_PADDING, paddingVertical: spacing.md, gap: spacing.md },
  card: { width: 200 },
}));
