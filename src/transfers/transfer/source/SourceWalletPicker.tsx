/*
 * Shows a sheet with the accounts of this device, from which the person picks the one to pay with.
 * The sheet hands the list its props, and the list loads the accounts itself, going through a
 * loading, a failed and a loaded state. A press only reports the choice through `onChoose`;
 * signing in and closing are left to the caller.
 */
import { isWalletAddress } from '@tavrin/shared-domain';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import type { AuthUser } from '@/services/api/types';
import { authStore, type FinancialSession } from '@/session';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { BottomSheet, SheetCloseButton } from '@/ui/BottomSheet';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { shortAddress } from '../../form/recipientRules';

/** The accounts of this device, the one that is signed in first. */
async function listAccounts(session: FinancialSession) {
  const [saved, current] = await Promise.all([
    authStore.getSavedAccounts(),
    authStore.getAuthUser(),
  ]);
  // The stored account may not be the one this session belongs to. Going on would mark the wrong
  // row as current, so the load fails and the retry line appears. A missing user fails here too.
  if (current?.id !== session.userId) throw new Error('Another account is stored.');
  // The signed-in account can be among the saved ones; without this it would be listed twice,
  // under the same React key.
  const others = saved.filter(({ publicId }) => publicId !== current.publicId);
  // Accounts without a valid wallet address can't pay and are left out. That includes the current
  // one, in which case no row is checked.
  return {
    currentId: current.publicId,
    accounts: [current, ...others].filter(({ walletAddress }) => isWalletAddress(walletAddress)),
  };
}

type AccountsProps = {
  isBusy: boolean;
  /** Undefined for the account that is signed in already. */
  onChoose: (account: AuthUser | undefined) => void;
};
type Props = AccountsProps & { visible: boolean; onClose: () => void };

/**
 * Keeps `visible` and `onClose` for the sheet and passes the rest on to the list.
 */
export function SourceWalletPicker({ visible, onClose, ...accounts }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('send.selectSourceWallet')}
      action={
        <SheetCloseButton
          testID="consumer-transfer-source-cancel"
          label={t('common.cancel')}
          onPress={onClose}
        />
      }
      maxHeight={0.7}
    >
      <AppText preset="footnote" style={styles.hint}>
        {t('send.sourceWalletHint')}
      </AppText>
      <Accounts {...accounts} />
    </BottomSheet>
  );
}

function Accounts({ isBusy, onChoose }: AccountsProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Loading lives in the list and not in the sheet, so the title and the cancel button are there
  // in every phase.
  const loaded = useLoaded(listAccounts, [], { isFinancial: true });

  if (loaded.phase === 'loading') {
    return (
      <View testID="consumer-transfer-source-loading" style={styles.loading}>
        <Spinner aria-hidden color={colors.accent} />
        <AppText preset="subhead" style={styles.muted}>
          {t('common.loading')}
        </AppText>
      </View>
    );
  }
  // Covers both a failed read and the account mismatch thrown above; a retry runs the whole load
  // again.
  if (loaded.phase === 'failed') {
    return (
      <RetryLine
        testID="consumer-transfer-source-retry"
        message={t('send.sourceWalletLoadFailed')}
        onRetry={loaded.refresh}
      />
    );
  }
  // `data` is read only after the two other phases have returned.
  const { accounts, currentId } = loaded.data;
  return accounts.map((account) => {
    const { publicId, nickname, walletAddress } = account;
    const isCurrent = publicId === currentId;
    // Choosing the current account reports undefined, so the caller can tell that there is nothing
    // to switch. `||` also replaces an empty nickname with the public id.
    return (
      <Pressable
        key={publicId}
        testID={`consumer-transfer-source-${publicId}`}
        role="radio"
        aria-checked={isCurrent}
        disabled={isBusy}
        onPress={() => onChoose(isCurrent ? undefined : account)}
        style={({ pressed }) => [
          styles.account,
          isCurrent && styles.current,
          pressed && styles.pressed,
        ]}
      >
        <View style={styles.texts}>
          <AppText preset="headline" numberOfLines={1}>
            {nickname || publicId}
          </AppText>
          <AppText preset="footnote" style={styles.muted}>
            {shortAddress(walletAddress)}
          </AppText>
        </View>
        {isCurrent && <AppIcon name="checkmark" size={20} color={colors.accent} />}
      </Pressable>
    );
  });
}

/**
 * `flex` with `minWidth: 0` lets a long name shrink to its one line instead of pushing the
 * checkmark out of the row.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  hint: { paddingHorizontal: spacing.xl, paddingBottom: spacing.md, color: colors.textMuted },
  loading: { alignItems: 'center', gap: spacing.sm, padding: spacing.xl },
  muted: { color: colors.textMuted },
  account: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.md,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.xl,
  },
  current: { backgroundColor: colors.accentSoft },
  pressed: { backgroundColor: colors.surfaceMuted },
  texts: { flex: 1, minWidth: 0, gap: 2 },
}));
