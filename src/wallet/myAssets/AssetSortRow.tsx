/*
 * Draws the chips that choose sorting and category together, with a second row that folds out for
 * further sorts. The choice itself belongs to the parent and comes back through props; only
 * whether the second row is open is kept here.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { Chip, ChipRow } from '@/ui/Chip';

import type { AssetCategory, AssetSort } from './listHomeAssets';

type Props = {
  assetSort: AssetSort;
  assetCategory: AssetCategory;
  /**
   * Gets both values each time, so the parent should store them together.
   */
  onChoose: (sort: AssetSort, category: AssetCategory) => void;
};

/**
 * These chips always ask for the 'recent' sort, while each chip for a sort asks for the category
 * 'ALL'. A category can't be combined with another sort here.
 */
const categories: AssetCategory[] = ['STORED_VALUE', 'TICKET', 'MEMBERSHIP'];

const moreSorts: { sort: AssetSort; label: TextKey; testID: string }[] = [
  { sort: 'amount', label: 'home.sortByAmountDesc', testID: 'asset-sort-amount-desc' },
  { sort: 'alpha', label: 'home.sortByAlpha', testID: 'asset-sort-alpha' },
];

/** Which Tokens of My Assets are shown, and in which order. */
export function AssetSortRow({ assetSort, assetCategory, onChoose }: Props) {
  const { t } = useTranslation();
  const [isExpanded, setExpanded] = useState(false);
  // Returns the press handler instead of running it, so it can be called while rendering. A choice
  // from either row also folds the second one away.
  const choose = (sort: AssetSort, category: AssetCategory) => () => {
    setExpanded(false);
    onChoose(sort, category);
  };
  return (
    <View>
      <ChipRow>
        <Chip
          testID="asset-sort-issuer"
          label={t('home.sortByIssuer')}
          isSelected={assetSort === 'issuer'}
          onPress={choose('issuer', 'ALL')}
        />
        {categories.map((category) => (
          <Chip
            key={category}
            testID={`asset-category-${category}`}
            label={t(`cardType.${category}`, { defaultValue: category })}
            isSelected={assetCategory === category}
            onPress={choose('recent', category)}
          />
        ))}
        <Chip
          testID="asset-options-add"
          label={isExpanded ? '−' : '+'}
          aria-label={t('home.addAssetOptions')}
          aria-expanded={isExpanded}
          onPress={() => setExpanded(!isExpanded)}
        />
      </ChipRow>
      {isExpanded && (
        <ChipRow testID="asset-options-menu">
          {moreSorts.map(({ sort, label, testID }) => (
            <Chip
              key={sort}
              testID={testID}
              label={t(label)}
              isSelected={assetSort === sort}
              onPress={choose(sort, 'ALL')}
            />
          ))}
        </ChipRow>
      )}
    </View>
  );
}
