/*
 * Lists the wallets in a bottom sheet and hands the tapped one to the caller. Visibility and the
 * current wallet both come from the caller, so the sheet changes neither by itself: it reports
 * through onChoose and onClose and waits for new props. The list scrolls by itself, which is why
 * the sheet is told that its content has its own scroll.
 */
import { FlatList, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { AuthContext } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { NavBarIconButton } from '@/ui/NavBar';
import { currentState } from '@/ui/selectedState';
import { themedStyles, useTheme } from '@/ui/theme';

import { shortAddress } from '../form/recipientRules';

type Props = {
  visible: boolean;
  wallets: AuthContext[];
  current: AuthContext | undefined;
  onChoose: (wallet: AuthContext) => void;
  onClose: () => void;
};

export function WalletPicker({ visible, wallets, current, onChoose, onClose }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <BottomSheet
      hasOwnScroll
      visible={visible}
      onClose={onClose}
      maxHeight={0.6}
      title={t('walletAccounts.choose')}
      action={
        <NavBarIconButton accessibilityLabel={t('common.done')} onPress={onClose}>
          <MaterialIcons
            aria-hidden
            name="keyboard-arrow-down"
            size={28}
            color={colors.textMuted}
          />
        </NavBarIconButton>
      }
    >
      <FlatList
        testID="receive-account-picker-scroll"
        data={wallets}
        keyExtractor={({ contextId }) => contextId}
        renderItem={({ item }) => {
          // The contextId decides here as it does for the list keys, so it has to be unique among
          // the wallets. With no current wallet the comparison is with undefined, and no row gets
          // the checkmark or the current state.
          const isCurrent = item.contextId === current?.contextId;
          return (
            <Pressable
              role="button"
              {...currentState(isCurrent)}
              onPress={() => {
                // Choosing comes first, then closing, and both happen for the current wallet too,
                // so tapping it simply closes the sheet. The cross-check with the button in the
                // title is that closing there leaves the choice as it was.
                onChoose(item);
                onClose();
              }}
              style={({ pressed }) => [styles.row, pressed && styles.pressed]}
            >
              <View style={styles.texts}>
                <AppText preset="headline">{item.label || item.contextId}</AppText>
                <AppText preset="footnote" style={styles.address}>
                  {shortAddress(item.walletAddress, 6, 6)}
                </AppText>
              </View>
              {isCurrent && <AppIcon name="checkmark" size={22} color={colors.accentText} />}
            </Pressable>
          );
        }}
      />
    </BottomSheet>
  );
}

/**
 * The texts take the free width, which pushes the checkmark to the end of the row. A row is at
 * least 64 high, and it grows with its text.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 64,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.xl,
  },
  pressed: { backgroundColor: colors.surfaceMuted },
  texts: { flex: 1, gap: 2 },
  address: { color: colors.textMuted },
}));
