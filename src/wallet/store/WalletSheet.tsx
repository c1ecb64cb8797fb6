/*
 * Shows the wallets in a bottom sheet, where the person picks the one to act for. A tap passes the
 * wallet to choose together with onClose, so the sheet is not closed by the tap itself but left to
 * the end of the choice. The state comes from the wallets object, and the sheet keeps none of its
 * own. It shows the switch in progress as dimmed rows with a spinner, and a failure as a line to
 * retry.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { AuthContext } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import AppIcon from '@/ui/AppIcon';
import Avatar from '@/ui/Avatar';
import { BottomSheet, SheetCloseButton } from '@/ui/BottomSheet';
import { RetryLine } from '@/ui/RetryLine';
import { currentState } from '@/ui/selectedState';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import type { Wallets } from './useWallets';

type Props = { wallets: Wallets; visible: boolean; onClose: () => void };

/** Which wallet the app acts for. */
export function WalletSheet({ wallets, visible, onClose }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The active wallet may be null, as it is before the session is read; then no row is marked.
  const { contexts, active, isSwitching } = wallets;
  // Each row is disabled during a switch, so a second choice can't be tapped while the first one
  // runs. Retrying clears the error and asks the server for the wallets again; it does not repeat
  // a failed choice, which takes another tap.
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('walletAccounts.choose')}
      action={<SheetCloseButton onPress={onClose} />}
    >
      <View style={styles.list}>
        {contexts.map((wallet) => (
          <WalletRow
            key={wallet.contextId}
            wallet={wallet}
            isActive={wallet.contextId === active?.contextId}
            isDisabled={isSwitching}
            onPress={() => void wallets.choose(wallet, onClose)}
          />
        ))}
        {wallets.hasFailed && (
          <RetryLine invitation={t('walletAccounts.loadFailed')} onRetry={wallets.retry} />
        )}
        {isSwitching && <Spinner color={colors.accent} />}
      </View>
    </BottomSheet>
  );
}

type RowProps = {
  wallet: AuthContext;
  isActive: boolean;
  isDisabled: boolean;
  onPress: () => void;
};

/**
 * One wallet as a button. It holds no state: whether it is active or disabled is decided by the
 * sheet for all rows alike.
 */
function WalletRow({ wallet, isActive, isDisabled, onPress }: RowProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { type, merchantName, label, walletAddress, avatarUrl } = wallet;
  // A personal wallet has the translated name, whatever its label says. For others an empty
  // merchant name falls back to the label.
  const name = type === 'PERSONAL' ? t('walletAccounts.personal') : merchantName || label;
  // The address is shortened to its first 8 and last 6 characters, so one of 42 characters takes
  // 15 with the ellipsis. The active row also carries currentState and a check mark, so the border
  // colour is not its only sign.
  return (
    <Pressable
      role="button"
      {...currentState(isActive)}
      disabled={isDisabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        isActive && styles.active,
        (pressed || isDisabled) && styles.faint,
      ]}
    >
      <Avatar circle size={40} imageUrl={avatarUrl} label={name} />
      <View style={styles.names}>
        <AppText preset="headline" numberOfLines={2}>
          {name}
        </AppText>
        <AppText preset="caption" style={styles.address}>
          {`${walletAddress.slice(0, 8)}…${walletAddress.slice(-6)}`}
        </AppText>
      </View>
      {isActive && <AppIcon name="check-circle" size={22} color={colors.accentText} />}
    </Pressable>
  );
}

/**
 * Each row has a border of the same width, and the active one changes only its colour, so the
 * layout does not move when the choice does.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  list: { gap: spacing.md, padding: spacing.xl },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
  },
  active: { borderColor: colors.accent },
  faint: { opacity: 0.6 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  address: { color: colors.textMuted },
}));
