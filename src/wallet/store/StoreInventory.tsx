/*
 * Lists the tokens in the wallet of one store with their balances, and offers to distribute those
 * that qualify. useStoreInventory supplies the pages and the total for the contextId, and PageEnd
 * gets the same pages for the end of the list. The distribute button hands the contextId on with
 * the contract address, so the next page knows which store it acts for.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { AuthContext, InventoryToken } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { PageEnd } from '@/ui/PageEnd';
import { themedStyles } from '@/ui/theme';

import { useStoreInventory } from './useStoreInventory';

/**
 * While isSwitching is true the distribute buttons stay in view but can't be pressed; the list
 * itself is unaffected.
 */
type Props = { store: AuthContext; isSwitching: boolean };

export function StoreInventory({ store: { contextId, capabilities }, isSwitching }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { inventory, total } = useStoreInventory(contextId);
  const isReady = inventory.phase === 'ready';
  // Empty until the pages are ready, which is why the text for an empty wallet asks for isReady
  // too: without that it would show during the first load.
  const items = isReady ? inventory.items : [];

  // Needs the capability, a token that has not expired and a balance above zero. Number lets a
  // balance given as text be compared: '0.5' passes and '0' does not, and text that is no number
  // becomes NaN, which fails as well. Without capabilities there is no button.
  const canDistribute = ({ isExpired, walletBalance }: InventoryToken) =>
    capabilities?.canDistribute && !isExpired && Number(walletBalance) > 0;

  // The count in the heading sets what is loaded against what the server has: with 250 tokens and
  // one page of 100 it reads 100/250.
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <AppText role="heading" preset="section">
          {t('walletAccounts.inventory')}
        </AppText>
        {isReady && (
          <AppText preset="footnote" style={styles.count}>
            {items.length}/{total}
          </AppText>
        )}
      </View>
      {items.map((token) => (
        <View key={token.id} style={styles.token}>
          <AppText preset="callout" numberOfLines={2}>
            {token.name ? `${token.name} · ${token.symbol}` : token.symbol}
          </AppText>
          <AppText preset="title3" style={styles.balance}>
            {token.walletBalance}
          </AppText>
          {canDistribute(token) && (
            <Button
              variant="ghost"
              label={t('walletAccounts.distribute')}
              disabled={isSwitching}
              onPress={() =>
                openRoute('/merchant-distribute', {
                  contextId,
                  contractAddress: token.contractAddress,
                })
              }
            />
          )}
        </View>
      ))}
      {isReady && items.length === 0 && (
        <AppText preset="callout" style={styles.count}>
          {t('walletAccounts.empty')}
        </AppText>
      )}
      <PageEnd pages={inventory} more={t('walletAccounts.loadMore')} />
    </View>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  section: { gap: spacing.md },
  heading: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between' },
  count: { color: colors.textMuted },
  token: { ...card, gap: spacing.sm, padding: spacing.lg },
  balance: { fontWeight: '700' },
}));
