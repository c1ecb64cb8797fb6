/*
 * Shows the form's card groups in a bottom sheet with a search field. The groups are flattened
 * into one list of headings and cards; a tap stores the card in the form and closes the sheet. The
 * search text lives in the form as well, and the groups are drawn as the form supplies them.
 */
import { useState } from 'react';
import { FlatList, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { BottomSheet, SheetCloseButton } from '@/ui/BottomSheet';
import { SearchField } from '@/ui/SearchField';
import { themedStyles } from '@/ui/theme';

import { CardOption } from '../../form/CardRow';
import { isSameCard, type TransferCard } from '../../form/transferCard';
import type { TransferForm } from '../useTransferForm';

type Props = { visible: boolean; form: TransferForm; onClose: () => void };

/** Merchants and their cards are rows of one list, so that only those in sight are drawn. */
type Row = { merchant: string; count: number } | { card: TransferCard };

/**
 * A merchant "Corner Cafe" with 3 cards gets the key "merchant Corner Cafe 3". The prefix keeps
 * headings apart from cards, whose key is their contract address.
 */
const keyOf = (row: Row) =>
  'card' in row ? row.card.contractAddress : `merchant ${row.merchant} ${row.count}`;

export function CardPicker({ visible, form, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { cardGroups, cardSearch, card: chosen } = form;
  // The height of the list when nothing is searched for, used to hold the list at that size during
  // a search.
  const [fullHeight, setFullHeight] = useState(0);
  // Headings appear only when there is something to tell apart: groups of 2 and 1 cards give 5
  // rows, a single group of 2 gives just 2.
  const rows = cardGroups.flatMap(({ merchantName, cards }): Row[] => [
    ...(cardGroups.length > 1 ? [{ merchant: merchantName, count: cards.length }] : []),
    ...cards.map((card) => ({ card })),
  ]);

  // Works with the keyboard still up, because the list lets its rows handle taps; otherwise the
  // first tap would only close the keyboard.
  function choose(card: TransferCard) {
    form.setCard(card);
    onClose();
  }

  return (
    <BottomSheet
      testID="consumer-transfer-card-picker-panel"
      backdropTestID="consumer-transfer-card-picker-backdrop"
      visible={visible}
      onClose={onClose}
      title={t('send.selectTokenTitle')}
      action={<SheetCloseButton label={t('common.cancel')} onPress={onClose} />}
      maxHeight={0.65}
      hasOwnScroll
    >
      <View style={styles.search}>
        <SearchField
          value={cardSearch}
          onChangeText={form.setCardSearch}
          placeholder={t('common.search')}
        />
      </View>
      <FlatList
        data={rows}
        keyExtractor={keyOf}
        keyboardShouldPersistTaps="handled"
        // The search field stays where it is, however few are left.
        onLayout={({ nativeEvent }) => {
          // Measured only without a search. If the full list is 400 high and a search leaves one
          // row, the list stays at 400 instead of shrinking.
          if (cardSearch === '') setFullHeight(nativeEvent.layout.height);
        }}
        style={[styles.list, cardSearch !== '' && { height: fullHeight }]}
        ListEmptyComponent={
          cardSearch === '' ? null : (
            <AppText preset="subhead" style={styles.empty}>
              {t('discover.noResults')}
            </AppText>
          )
        }
        renderItem={({ item }) =>
          'card' in item ? (
            <CardOption
              card={item.card}
              isSelected={isSameCard(chosen, item.card)}
              onPress={() => choose(item.card)}
            />
          ) : (
            <MerchantRow {...item} />
          )
        }
      />
    </BottomSheet>
  );
}

/**
 * The heading of a group. A long name shrinks and is cut to one line, so the count beside it stays
 * visible.
 */
function MerchantRow({ merchant, count }: { merchant: string; count: number }) {
  const styles = useStyles();
  return (
    <View style={styles.merchant}>
      <AppText role="heading" preset="footnote" numberOfLines={1} style={styles.merchantName}>
        {merchant}
      </AppText>
      <AppText preset="footnote" style={styles.muted}>
        {count}
      </AppText>
    </View>
  );
}

/**
 * With flexGrow 0 a short list is no taller than its rows; flexShrink 1 lets a long one give way
 * to the sheet's maximum height and scroll inside it.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  search: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
  list: { flexGrow: 0, flexShrink: 1 },
  empty: { padding: spacing._2xl, textAlign: 'center', color: colors.textMuted },
  merchant: {
    flexDirection: 'row',
    gap: spacing.sm,
    paddingTop: spacing.lg,
    paddingBottom: spacing.xs,
    paddingHorizontal: spacing.lg,
  },
  merchantName: { flexShrink: 1, fontWeight: '600' },
  muted: { color: colors.textMuted },
}));
