/*
 * Shows one merchant as a row that unfolds into a radio group of its Tokens. Neither component
 * keeps state: which merchant is open and which Token is chosen come in as props, and taps go back
 * up through onToggle and onChoose. That way the screen can keep a single open merchant and a
 * single choice across all the groups it lists.
 */
import { Pressable, View } from 'react-native';

import type { MerchantGroup } from '@/tokens/selectAssets';
import { useTranslation } from '@/i18n';
import { formatDisplayUnitAmount } from '@/i18n/amounts';
import { formatLocalizedDate } from '@/i18n/dates';
import type { Address, EffectiveAsset } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { themedStyles, useTheme } from '@/ui/theme';

/**
 * isExpanded and chosen are independent, so folding a merchant hides its options without undoing a
 * choice made among them.
 */
type Props = {
  group: MerchantGroup;
  isExpanded: boolean;
  /**
   * Undefined until something is chosen. It may belong to another merchant, in which case no
   * option here is marked.
   */
  chosen: Address | undefined;
  onToggle: (merchantId: string) => void;
  onChoose: (tokenAddress: Address) => void;
};

/** A merchant, and on demand its Tokens to choose from. */
export function MerchantTokens({ group, isExpanded, chosen, onToggle, onChoose }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { merchant, tokenBalances } = group;
  // The count comes from the group itself and is shown folded or not, whereas the options are only
  // mounted while the group is open.
  return (
    <View style={styles.group}>
      <Pressable
        testID={`select-gift-card-merchant-${merchant.id}`}
        role="button"
        aria-expanded={isExpanded}
        onPress={() => onToggle(merchant.id)}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <Avatar label={merchant.name} imageUrl={merchant.logoUrl} size={40} />
        <View style={styles.texts}>
          <AppText preset="headline" numberOfLines={1}>
            {merchant.name}
          </AppText>
          <AppText preset="footnote" style={styles.muted}>
            {t('giftCard.availableCount', { count: tokenBalances.length })}
          </AppText>
        </View>
        <AppIcon name={isExpanded ? 'arrow-up' : 'arrow-down'} size={18} color={colors.textMuted} />
      </Pressable>
      {isExpanded && (
        <View role="radiogroup" aria-label={merchant.name} style={styles.options}>
          {tokenBalances.map((asset) => {
            // The address serves as key, as value for onChoose and in the comparison with chosen.
            // That comparison is exact, case included, and works because chosen is handed back as
            // it was reported; an address spelt differently would mark nothing.
            const { contractAddress } = asset.token;
            return (
              <TokenOption
                key={contractAddress}
                asset={asset}
                isChosen={contractAddress === chosen}
                onPress={() => onChoose(contractAddress)}
              />
            );
          })}
        </View>
      )}
    </View>
  );
}

type OptionProps = { asset: EffectiveAsset; isChosen: boolean; onPress: () => void };

/**
 * One selectable Token with its balance and, if it has one, its expiry date. Tapping the chosen
 * option again reports the same address, so a choice can be moved but not taken back.
 */
function TokenOption({ asset, isChosen, onPress }: OptionProps) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { token, balance } = asset;
  const worth = t('giftCard.cardValue', { value: formatDisplayUnitAmount(balance) });
  // expiryTime is in seconds and the date formatter gets milliseconds: 1,700,000,000 becomes
  // 1,700,000,000,000. A missing or zero time counts as no expiry, and then only the worth is
  // shown.
  const expiry = token.expiryTime
    ? t('giftCard.expiresOn', {
        date: formatLocalizedDate(token.expiryTime * 1000, i18n.language),
      })
    : null;
  return (
    <Pressable
      testID={`select-gift-card-option-${token.contractAddress}`}
      role="radio"
      aria-checked={isChosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        styles.option,
        isChosen && styles.chosen,
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.texts}>
        <AppText preset="callout" numberOfLines={1}>
          {token.name}
        </AppText>
        <AppText preset="footnote" style={styles.muted}>
          {expiry ? `${worth} · ${expiry}` : worth}
        </AppText>
      </View>
      {isChosen && <AppIcon name="check-circle" size={22} color={colors.accent} />}
    </Pressable>
  );
}

/**
 * Later styles win in the option's array, so chosen must stay behind option there to replace its
 * border and background colours.
 */
const useStyles = themedStyles(({ colors, hairline, radius, spacing }) => ({
  group: { borderBottomWidth: hairline, borderBottomColor: colors.border },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  muted: { color: colors.textMuted },
  options: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
  option: {
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
}));
