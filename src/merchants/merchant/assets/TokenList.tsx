/*
 * Sorts the given Tokens for display and draws them in steps, with a note and a refresh link once
 * the last row is there. The parent supplies the signal that the user nears the end of the page,
 * and useRowLimit turns it into a higher limit. An empty list gets a hint and a button that leads
 * to the tabs.
 */
import { useMemo } from 'react';
import { View } from 'react-native';

import { sortTokenBalancesForDisplay } from '@/tokens/tokenOrder';
import { useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import type { TokenBalance } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { themedStyles, useTheme } from '@/ui/theme';

import { OwnedTokenRow } from '../../tokens/OwnedTokenRow';
import { TokenBalanceCard } from '../../tokens/TokenBalanceCard';
import { Divided } from '../Divided';
import { goToCard } from '../openToken';
import type { RefreshAll } from '../useRefreshAll';
import { useRowLimit } from './useRowLimit';

export type ListProps = {
  refreshAll: RefreshAll;
  /**
   * Must return the function that unsubscribes, as useRowLimit gives it to its effect for cleaning
   * up. The effect also depends on this function itself, so one that changes on every render would
   * subscribe anew each time.
   */
  subscribeToNearEnd: (listener: () => void) => () => void;
};

type Props = ListProps & {
  tokens: readonly TokenBalance[];
  /** The user holds them all: the figures say enough. */
  isOwned?: boolean;
  /**
   * Changes nothing but the headline of the empty list. The filtering is done by the caller.
   */
  isFiltered?: boolean;
};

export function TokenList({ tokens, isOwned, isFiltered, refreshAll, subscribeToNearEnd }: Props) {
  const sorted = useMemo(() => sortTokenBalancesForDisplay(tokens), [tokens]);
  // The limit starts at 20 and grows by 20. Of 45 Tokens it shows 20, then 40, then all at a limit
  // of 60. It isn't set back when the filter changes the Tokens, so a list that has grown stays
  // long.
  const rowLimit = useRowLimit(sorted.length, subscribeToNearEnd);
  // Both components take the same balance and onPress, so the list below needn't know which of
  // them it draws.
  const Row = isOwned ? OwnedTokenRow : TokenBalanceCard;
  // The contract address is the key, so it must occur once in the list. The end appears as soon as
  // the limit covers all rows: at once for 20 Tokens or fewer, and also below the hint of an empty
  // list.
  return (
    <>
      <View testID="consumer-merchant-detail-issued-list">
        {sorted.length === 0 ? (
          <NoTokens isFiltered={isFiltered} />
        ) : (
          <Divided testID="issuer-token-separator">
            {sorted.slice(0, rowLimit).map((balance) => (
              <Row key={balance.token.contractAddress} balance={balance} onPress={goToCard} />
            ))}
          </Divided>
        )}
      </View>
      {sorted.length <= rowLimit && <ListEnd onRefresh={refreshAll.run} />}
    </>
  );
}

function NoTokens({ isFiltered }: Pick<Props, 'isFiltered'>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.empty}>
      <AppIcon name="card" size={36} color={colors.textMuted} />
      <AppText preset="headline" style={styles.centred}>
        {isFiltered ? t('merchantDetail.noCardsInCategory') : t('merchantDetail.noCards')}
      </AppText>
      <AppText preset="subhead" style={[styles.centred, styles.muted]}>
        {t('merchantDetail.noCardsHint')}
      </AppText>
      <Button
        testID="consumer-merchant-detail-empty-action"
        label={t('merchantDetail.emptyAction')}
        variant="secondary"
        fullWidth={false}
        onPress={() => replaceRoute('/(tabs)')}
        style={styles.button}
      />
    </View>
  );
}

function ListEnd({ onRefresh }: { onRefresh: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The link is a text within the text, so that it flows and wraps with the sentence before it.
  return (
    <View testID="merchant-cards-list-end" style={styles.end}>
      <AppText preset="footnote" style={[styles.centred, styles.muted]}>
        {t('merchantDetail.cardsListEndCopy')}
        <AppText role="link" onPress={onRefresh} style={styles.link}>
          {t('merchantDetail.cardsListEndRefresh')}
        </AppText>
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  empty: { alignItems: 'center', gap: spacing.sm, padding: spacing._2xl },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  button: { marginTop: spacing.sm, paddingHorizontal: spacing._3xl },
  end: { padding: spacing.lg },
  link: { fontWeight: '600', color: colors.accentText },
}));
