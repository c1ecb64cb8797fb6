/*
 * Draws the page of a store wallet: a card that says whose wallet it is, then what the
 * capabilities of the store allow. canRedeem brings the button to the scanner, and
 * canViewInventory mounts StoreInventory, so the inventory is not requested for those who may not
 * see it. Without capabilities, only the card is shown. The isSwitching flag disables the actions
 * in both places while the app changes wallets.
 */
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { AuthContext } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import Button from '@/ui/Button';
import { useDockScroll } from '@/ui/dock/useDockScroll';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { StoreInventory } from './StoreInventory';

/**
 * The selector is made by the caller and only placed at the trailing end of the title, so this
 * page needs to know nothing of the other wallets.
 */
type Props = {
  store: AuthContext;
  walletSelector: ReactNode;
  isSwitching: boolean;
  /** Leads to the personal wallet. */
  onBack: () => void;
};

/** The wallet of a merchant, for those who work there. */
export function StoreWallet({ store, walletSelector, isSwitching, onBack }: Props) {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const styles = useStyles();
  // The inset is taken out so that only the remaining props are spread on the ScrollView. It is
  // added to the bottom padding, where an inset of 80 gives 104, and stands after styles.content
  // in the array because the later style wins.
  const { bottomInset, ...scrollHandlers } = useDockScroll();
  // With || an empty merchant name gives way to the label too, which ?? would not do. The title,
  // the avatar and the headline share the result.
  const name = store.merchantName || store.label;
  return (
    <TitledPage title={name} onBack={onBack} trailing={walletSelector}>
      <ScrollView
        {...scrollHandlers}
        contentContainerStyle={[styles.content, { paddingBottom: bottomInset + 24 }]}
      >
        <View style={styles.card}>
          <View style={styles.identity}>
            <Avatar circle size={48} imageUrl={store.avatarUrl} label={name} />
            <View style={styles.names}>
              <AppText preset="headline" numberOfLines={1}>
                {name}
              </AppText>
              <AppText preset="footnote" style={styles.detail}>
                {store.walletLabel || t('walletAccounts.storeWallet')}
              </AppText>
            </View>
          </View>
          <AppText selectable preset="caption" style={styles.detail}>
            {store.walletAddress}
          </AppText>
          <AppText preset="footnote" style={styles.detail}>
            {t('walletAccounts.separate')}
          </AppText>
        </View>
        {store.capabilities?.canRedeem && (
          <Button
            label={t('walletAccounts.redeem')}
            leadingIcon={<AppIcon name="scan" size={20} color={buttons.primary.label.color} />}
            disabled={isSwitching}
            onPress={() => openRoute('/scan')}
          />
        )}
        {store.capabilities?.canViewInventory && (
          <StoreInventory store={store} isSwitching={isSwitching} />
        )}
      </ScrollView>
    </TitledPage>
  );
}

/**
 * On wide screens the content stops at 840 and is centred. The names take the rest of the row, and
 * minWidth 0 lets them shrink, so that a long name is cut off instead of widening the row.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  content: {
    width: '100%',
    maxWidth: 840,
    alignSelf: 'center',
    gap: spacing.xl,
    padding: LIST_METRICS.horizontalPadding,
  },
  card: { ...card, gap: spacing.md, padding: spacing.lg },
  identity: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  names: { flex: 1, minWidth: 0, gap: 2 },
  detail: { color: colors.textMuted },
}));
