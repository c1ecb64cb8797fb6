/*
 * The active context from `useWallets` decides whether the personal home or a store's wallet is
 * drawn, and no active one counts as personal. Both get the same selector, which only opens the
 * sheet. The sheet and the line for a failed load stand beside either wallet. `StoreWallet` has
 * the context's id as its key, so going from one store to another mounts it anew and carries no
 * state across.
 */
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { useDockScroll } from '@/ui/dock/useDockScroll';
import { useFitFontSize } from '@/ui/useFitFontSize';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { HomeScreen } from './home/HomeScreen';
import { WalletLoading } from './home/WalletLoading';
import { StoreWallet } from './store/StoreWallet';
import { useWallets } from './store/useWallets';
import { WalletSheet } from './store/WalletSheet';

/** The wallet tab: one's own wallet, or that of the store that one works for. */
export function UnifiedWalletScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { typography } = useTheme();
  const fitFontSize = useFitFontSize();
  const { bottomInset } = useDockScroll();
  const wallets = useWallets();
  const [isChoosing, setChoosing] = useState(false);
  const { active, contexts, choose } = wallets;

  const switchLabel = `${t('walletAccounts.switch')} ▾`;
  const walletSelector = (
    <Pressable
      role="button"
      aria-label={t('walletAccounts.choose')}
      onPress={() => setChoosing(true)}
      style={({ pressed }) => [styles.selector, pressed && styles.pressed]}
    >
      <AppText
        preset="subhead"
        numberOfLines={1}
        allowFontScaling={false} // it fills its place already
        style={{
          fontSize: fitFontSize(switchLabel, SELECTOR_WIDTH, typography.subhead.fontSize),
        }}
      >
        {switchLabel}
      </AppText>
    </Pressable>
  );
  // Has to stay below the last hook, as React wants the same hooks on each render.
  if (wallets.isLoading) return <WalletLoading />; // a store's staff shouldn't see their own first
  // Can be missing from the contexts. The way back from a store then opens the sheet, so that the
  // user picks where to go.
  const personal = contexts.find(({ type }) => type === 'PERSONAL');
  return (
    <View style={styles.screen}>
      {!active || active.type === 'PERSONAL' ? (
        <HomeScreen walletSelector={walletSelector} />
      ) : (
        <StoreWallet
          key={active.contextId}
          store={active}
          walletSelector={walletSelector}
          isSwitching={wallets.isSwitching}
          onBack={() => (personal ? void choose(personal) : setChoosing(true))}
        />
      )}
      {wallets.hasFailed && (
        <View style={{ paddingBottom: bottomInset }}>
          <RetryLine invitation={t('walletAccounts.loadFailed')} onRetry={wallets.retry} />
        </View>
      )}
      <WalletSheet wallets={wallets} visible={isChoosing} onClose={() => setChoosing(false)} />
    </View>
  );
}

/**
 * Both the text's fitted size and the button's greatest width come from this, so the label is
 * measured for the room it really gets. Standing below the component does no harm: it is read only
 * when that draws.
 */
const SELECTOR_WIDTH = 92;

const useStyles = themedStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.bg },
  selector: { maxWidth: SELECTOR_WIDTH, minHeight: minTouchTarget(), justifyContent: 'center' },
  pressed: { opacity: 0.6 },
}));
