import { memo } from 'react';
import { FlatList, Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { BottomSheet, SheetCloseButton } from '@/ui/BottomSheet';
import { SearchField } from '@/ui/SearchField';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { isSameCard, type TransferCard } from '../../form/transferCard';
import type { TransferForm } from '../useTransferForm';

type Props = { visible: boolean; form: TransferForm; onClose: () => void };

/** Merchants and their cards are rows of one list, so that only those in sight are drawn. */
type Row = { merchant: string; count: number } | { card: TransferCard };

const keyOf = (row: Row) =>
  'card' in row ? row.card.contractAddress : `merchant ${row.merchant} ${row.count}`;

export function CardPicker({ visible, form, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { cardGroups, cardSearch, card: chosen } = form;
  const rows = cardGroups.flatMap(({ merchantName, cards }): Row[] => [
    ...(cardGroups.length > 1 ? [{ merchant: merchantName, count: cards.length }] : []),
    ...cards.map((card) => ({ card })),
  ]);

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
        style={styles.list}
        renderItem={({ item }) =>
          'card' in item ? (
            <CardRow card={item.card} isChosen={isSameCard(chosen, item.card)} onPress={choose} />
          ) : (
            <MerchantRow {...item} />
          )
        }
      />
    </BottomSheet>
  );
}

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

const blockTexts: Record<NonNullable<TransferCard['blockReason']>, TextKey> = {
  EXPIRED: 'send.cardExpired',
  NOT_REDEEMABLE: 'send.cardNotRedeemable',
};

type RowProps = { card: TransferCard; isChosen: boolean; onPress: (card: TransferCard) => void };

const CardRow = memo(
  function CardRow({ card, isChosen, onPress }: RowProps) {
    const { t } = useTranslation();
    const { colors } = useTheme();
    const styles = useStyles();
    const { name, balance, symbol, blockReason } = card;
    return (
      <Pressable
        testID={`consumer-transfer-card-${card.contractAddress}`}
        role="button"
        aria-selected={isChosen}
        disabled={blockReason !== null}
        onPress={() => onPress(card)}
        style={({ pressed }) => [
          styles.card,
          isChosen && styles.chosen,
          pressed && styles.pressed,
          blockReason !== null && styles.blocked,
        ]}
      >
        <View style={styles.texts}>
          <AppText preset="callout">{name}</AppText>
          <AppText preset="footnote" style={styles.muted}>
            {`${balance} ${symbol}`}
          </AppText>
          {blockReason && (
            <AppText preset="caption" style={styles.reason}>
              {t(blockTexts[blockReason])}
            </AppText>
          )}
        </View>
        {isChosen && blockReason === null && (
          <AppIcon name="checkmark" size={20} color={colors.accent} />
        )}
      </Pressable>
    );
  },
  (former, next) => former.card === next.card && former.isChosen === next.isChosen,
);

const useStyles = themedStyles(({ colors, spacing }) => ({
  search: { paddingHorizontal: spacing.xl, paddingVertical: spacing.sm },
  list: { flexGrow: 0, flexShrink: 1 },
  merchant: {
    flexDirection: 'row',
    gap: spacing.sm,
    paddingTop: spacing.lg,
    paddingBottom: spacing.xs,
    paddingHorizontal: spacing.xl,
  },
  merchantName: { flexShrink: 1, fontWeight: '600' },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.md,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.xl,
  },
  chosen: { backgroundColor: colors.accentSoft },
  pressed: { backgroundColor: colors.surfaceMuted },
  blocked: { opacity: 0.45 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  muted: { color: colors.textMuted },
  reason: { color: colors.dangerText },
}));
