/*
 * Forms the top of the transaction history: the wallet being shown, a sheet to choose another one,
 * and chips for the direction. Wallet and direction belong to the parent, which passes them in and
 * hears of a choice through the callbacks; the only state held here is whether the sheet is open.
 * The wallet's name and address are drawn by the same component in the header and in the sheet, so
 * the two can't drift apart.
 */
import { useState } from 'react';
import { FlatList, Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import type { AuthContext } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { TextButton } from '@/ui/Button';
import { Chip, ChipRow } from '@/ui/Chip';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { currentState } from '@/ui/selectedState';
import { themedStyles, useTheme } from '@/ui/theme';

import { type DirectionFilter, shortAddress } from './transactionRules';

/**
 * The chips appear in this order. The second entry is a translation key and not a text, so it is
 * resolved while rendering and follows the language in use.
 */
const directions: readonly (readonly [DirectionFilter, TextKey])[] = [
  ['all', 'txHistory.filterAll'],
  ['received', 'txHistory.filterReceived'],
  ['sent', 'txHistory.filterSent'],
];

type Props = {
  wallets: readonly AuthContext[];
  /**
   * Undefined when there are no wallets to show; the name then reads "--" and no row of the sheet
   * counts as current.
   */
  wallet?: AuthContext;
  onChooseWallet: (contextId: string) => void;
  direction: DirectionFilter;
  onChooseDirection: (direction: DirectionFilter) => void;
};

/**
 * Uses || so that an empty label is skipped like a missing one: a label of '' with the contextId
 * "c1" shows "c1".
 */
const nameOf = (wallet: AuthContext | undefined) => wallet?.label || wallet?.contextId || '--';

/** Whose transactions the list shows, and which of them. */
export function HistoryHeader(props: Props) {
  const { wallets, wallet, onChooseWallet, direction, onChooseDirection } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const [isChoosing, setChoosing] = useState(false);
  // With one wallet or none there is nothing to choose, so the field loses its button role, its
  // arrow and its response to presses together. All three hang on this value and should stay in
  // step.
  const hasChoice = wallets.length > 1;
  const close = () => setChoosing(false);

  return (
    <View style={styles.header}>
      <AppText preset="footnote" style={styles.muted}>
        {t('txHistory.tradingAccount')}
      </AppText>
      <Pressable
        testID="transaction-account"
        role={hasChoice ? 'button' : undefined}
        disabled={!hasChoice}
        onPress={() => setChoosing(true)}
        style={styles.wallet}
      >
        <MaterialIcons
          aria-hidden
          name="account-balance-wallet"
          size={24}
          color={colors.accentText}
        />
        <WalletText wallet={wallet} />
        {hasChoice && (
          <MaterialIcons
            aria-hidden
            name="keyboard-arrow-down"
            size={24}
            color={colors.textMuted}
          />
        )}
      </Pressable>
      <ChipRow style={styles.chipRow} contentContainerStyle={styles.chips}>
        {directions.map(([value, label]) => (
          <Chip
            key={value}
            label={t(label)}
            isSelected={direction === value}
            onPress={() => onChooseDirection(value)}
          />
        ))}
      </ChipRow>
      <BottomSheet
        hasOwnScroll
        visible={isChoosing}
        onClose={close}
        maxHeight={0.8}
        title={t('txHistory.tradingAccount')}
      >
        <FlatList
          testID="transaction-account-list"
          data={wallets}
          keyExtractor={({ contextId }) => contextId}
          renderItem={({ item }) => {
            // Compared by contextId and not by object, so the mark stays right even if the wallet
            // and the list entry are different objects.
            const isCurrent = item.contextId === wallet?.contextId;
            return (
              <Pressable
                role="button"
                {...currentState(isCurrent)}
                onPress={() => {
                  // The choice is reported first and the sheet closed afterwards. Pressing the
                  // current wallet reports it again, which leaves a parent that merely stores the
                  // id unchanged.
                  onChooseWallet(item.contextId);
                  close();
                }}
                style={[styles.choice, isCurrent && styles.current]}
              >
                <WalletText wallet={item} />
                {isCurrent && (
                  <MaterialIcons
                    aria-hidden
                    name="check-circle"
                    size={22}
                    color={colors.accentText}
                  />
                )}
              </Pressable>
            );
          }}
        />
        <TextButton label={t('common.done')} onPress={close} />
      </BottomSheet>
    </View>
  );
}

/**
 * Cuts the name to one line, while the address is shortened beforehand. An empty result from
 * shortAddress removes the second line altogether, so no blank line is left under the name.
 */
function WalletText({ wallet }: { wallet?: AuthContext }) {
  const styles = useStyles();
  const address = shortAddress(wallet?.walletAddress, 6, 6);
  return (
    <View style={styles.walletText}>
      <AppText preset="headline" numberOfLines={1}>
        {nameOf(wallet)}
      </AppText>
      {address !== '' && (
        <AppText preset="footnote" style={styles.muted}>
          {address}
        </AppText>
      )}
    </View>
  );
}

/**
 * The chip row's negative margin cancels the header's padding, and the padding inside the row puts
 * the same amount back. At rest the first chip thus lines up with the wallet field: in from the
 * edge by lg, out by lg, in by lg. Changing one of the three means changing the others. The flex
 * of walletText pushes the arrow or check mark to the far end.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  header: { padding: spacing.lg, gap: spacing.sm },
  muted: { color: colors.textMuted },
  wallet: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 64,
    padding: spacing.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  walletText: { flex: 1 },
  chipRow: { marginHorizontal: -spacing.lg }, // what doesn't fit runs on to the edge of the screen
  chips: { paddingHorizontal: spacing.lg },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 64,
    paddingHorizontal: spacing.xl,
    paddingVertical: spacing.md,
  },
  current: { backgroundColor: colors.accentSoft },
}));
