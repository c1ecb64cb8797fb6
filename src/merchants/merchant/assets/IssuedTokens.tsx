/*
 * Puts a heading with a refresh button and a row of type chips above the Token list. Both the
 * chips and the shown rows are derived from the issued Tokens, and the chosen filter is kept by
 * the parent's tabs. The same refreshAll serves the heading and the end of the list.
 */
import { useMemo } from 'react';
import { Pressable, View } from 'react-native';

import { TOKEN_TYPE_DISPLAY_ORDER } from '@/tokens/tokenOrder';
import { useTranslation } from '@/i18n';
import type { TokenBalance } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { Chip, ChipRow } from '@/ui/Chip';
import { LIST_METRICS } from '@/ui/listStyles';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import type { RefreshAll } from '../useRefreshAll';
import type { Tabs } from '../useTabs';
import { type ListProps, TokenList } from './TokenList';

/**
 * The rank of a type that the display order doesn't name. It puts such types last as long as the
 * listed ranks stay below it.
 */
const UNLISTED_TYPE = 99;

type Props = ListProps & {
  issued: readonly TokenBalance[];
  tabs: Pick<Tabs, 'filter' | 'setFilter'>;
};

/** All Tokens of the merchant, or those of one type. */
export function IssuedTokens({ issued, tabs, ...ofList }: Props) {
  const { t } = useTranslation();
  const { filter, setFilter } = tabs;
  // Taken from all issued Tokens and not from the filtered ones, or choosing one type would make
  // the other chips vanish. The Set keeps one of each type in order of appearance, and as the sort
  // is stable, types of equal rank stay in that order.
  const types = useMemo(() => {
    const rankOf = (type: (typeof issued)[number]['token']['tokenType']) =>
      TOKEN_TYPE_DISPLAY_ORDER[type] ?? UNLISTED_TYPE;
    const found = [...new Set(issued.map(({ token }) => token.tokenType))];
    return found.sort((a, b) => rankOf(a) - rankOf(b));
  }, [issued]);
  // If a refresh takes away the last Token of the chosen type, this becomes empty and the filter
  // stays as it was, so the list shows its text for an empty category.
  const shown = useMemo(
    () => issued.filter(({ token }) => filter === 'all' || token.tokenType === filter),
    [issued, filter],
  );
  // The heading counts what was issued, whatever the filter: with 5 Tokens, 2 of them of the
  // chosen type, it says 5 above a list of 2. Without any Token there are no chips, not even the
  // one for all.
  return (
    <>
      <IssuedHeader count={issued.length} refreshAll={ofList.refreshAll} />
      {types.length > 0 && (
        <ChipRow>
          {(['all', ...types] as const).map((type) => (
            <Chip
              key={type}
              testID={`issuer-token-filter-${type}`}
              label={
                type === 'all' ? t('home.allCards') : t(`cardType.${type}`, { defaultValue: type })
              }
              isSelected={type === filter}
              onPress={() => setFilter(type)}
            />
          ))}
        </ChipRow>
      )}
      <TokenList tokens={shown} isFiltered={filter !== 'all'} {...ofList} />
    </>
  );
}

function IssuedHeader({ count, refreshAll }: { count: number; refreshAll: RefreshAll }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // While a refresh runs, the button is disabled and a spinner takes the place of its label, so a
  // second tap can't start another run from here.
  const { isBusy, run } = refreshAll;
  return (
    <View style={styles.header}>
      <AppText role="heading" preset="headline" style={styles.title}>
        {t('merchantDetail.issuedCards', { count })}
      </AppText>
      <Pressable
        role="button"
        aria-label={t('merchantDetail.refreshAll')}
        aria-busy={isBusy}
        disabled={isBusy}
        onPress={run}
        style={({ pressed }) => [styles.refresh, pressed && styles.pressed]}
      >
        {isBusy ? (
          <Spinner size="small" color={colors.accent} />
        ) : (
          <AppText preset="footnote" style={styles.refreshText}>
            {t('merchantDetail.refreshAll')}
          </AppText>
        )}
      </Pressable>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
  },
  title: { flex: 1 },
  refresh: { minHeight: minTouchTarget(), justifyContent: 'center' },
  refreshText: { fontWeight: '600', color: colors.accentText },
  pressed: { opacity: 0.7 },
}));
