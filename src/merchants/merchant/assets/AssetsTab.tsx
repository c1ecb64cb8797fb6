/*
 * Shows a row of chips and, below it, the one list that the chosen chip stands for. The choice
 * lives in the tabs object that the parent hands in, so this component keeps no state of its own.
 */
import { useTranslation } from '@/i18n';
import { Chip, ChipRow } from '@/ui/Chip';
import { themedStyles } from '@/ui/theme';

import { AirdropList } from '../airdrops/AirdropList';
import type { MerchantPage } from '../page/createMerchantPage';
import type { MerchantTokens } from '../page/listTokens';
import type { Tabs } from '../useTabs';
import { IssuedTokens } from './IssuedTokens';
import { type ListProps, TokenList } from './TokenList';

type Props = {
  page: MerchantPage;
  merchantId: string;
  tokens: MerchantTokens;
  /**
   * These go on untouched to the two Token lists. AirdropList doesn't take them, as it loads more
   * through the page's own store.
   */
  tabs: Tabs;
} & ListProps;

/** The merchant's Tokens: those of the user, all of them, and those that can be had for nothing. */
export function AssetsTab({ page, merchantId, tokens, tabs, ...ofList }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { assetTab, chooseAssetTab } = tabs;
  // The order here is the order of the chips. The 'mine' chip is left out while the user holds
  // nothing, and the literal types let a choice serve as translation key and as argument of
  // chooseAssetTab.
  const choices = ['mine', 'token', 'airdrop'] as const;
  return (
    <>
      <ChipRow testID="issuer-asset-tabs" style={styles.chips}>
        {choices
          .filter((choice) => choice !== 'mine' || tokens.held.length > 0)
          .map((choice) => (
            <Chip
              key={choice}
              testID={`issuer-asset-tab-${choice}`}
              label={t(`issuer.asset_${choice}`)}
              isSelected={choice === assetTab}
              onPress={() => chooseAssetTab(choice)}
            />
          ))}
      </ChipRow>
      {assetTab === 'mine' && <TokenList tokens={tokens.held} isOwned {...ofList} />}
      {assetTab === 'token' && <IssuedTokens issued={tokens.issued} tabs={tabs} {...ofList} />}
      {assetTab === 'airdrop' && (
        <AirdropList page={page} merchantId={merchantId} tokens={tokens} />
      )}
    </>
  );
}

const useStyles = themedStyles(({ spacing }) => ({ chips: { marginTop: spacing.sm } }));
