/*
 * Shows the avatar, the name and the full, selectable wallet address of the shop that a
 * distribution is made from.
 */
import { View } from 'react-native';

import type { AuthContext } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { themedStyles } from '@/ui/theme';

/** The wallet that the Tokens leave. */
export function ShopCard({ shop }: { shop: AuthContext }) {
  const styles = useStyles();
  // With `||` an empty merchant name falls back to the label as well, which `??` would not do.
  const name = shop.merchantName || shop.label;
  return (
    <View style={styles.card}>
      <View style={styles.identity}>
        <Avatar circle size={40} imageUrl={shop.avatarUrl} label={name} />
        <AppText preset="headline" numberOfLines={1} style={styles.name}>
          {name}
        </AppText>
      </View>
      <AppText selectable preset="caption" style={styles.address}>
        {shop.walletAddress}
      </AppText>
    </View>
  );
}

/**
 * `flex: 1` gives the name the width that the avatar leaves, so a long one is cut there.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: { ...card, gap: spacing.md, padding: spacing.lg },
  identity: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  name: { flex: 1 },
  address: { color: colors.textMuted },
}));
