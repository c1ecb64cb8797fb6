/*
 * Shows which wallet is being paid, as a card that turns into a button only when its caller passes
 * onChange. The kind of wallet decides the rest: a merchant's shows an icon, the merchant's name
 * and a tag with the wallet label, while a personal one shows just a name. With onChange missing,
 * the role, the hint, the arrow and the press all fall away together.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { AuthContext } from '@/services/api/types';
import { isMerchantContext } from '@/session';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = {
  /** Missing while the wallets load: the card keeps its place. */
  wallet?: AuthContext;
  personalName?: string;
  /** There are others to choose from. */
  onChange?: () => void;
};

/** Who is paid. */
export function AccountCard({ wallet, personalName, onChange }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const isMerchant = wallet !== undefined && isMerchantContext(wallet);
  // An empty string falls through as well as a missing name. A personal wallet labelled "Main"
  // with no personalName yet shows "Main". If the label is empty too, the card shows "--", and
  // without a wallet or name it shows blank text.
  const name = (isMerchant ? wallet.merchantName : personalName) || wallet?.label;

  return (
    <Pressable
      testID="receive-account"
      role={onChange && 'button'}
      accessibilityHint={onChange && t('walletAccounts.choose')}
      disabled={!onChange}
      onPress={onChange}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      {isMerchant && <AppIcon name="wallet" size={24} color={colors.accentText} />}
      <AppText preset="headline" numberOfLines={2} style={styles.name}>
        {name || (wallet ? '--' : '')}
      </AppText>
      {isMerchant && wallet.walletLabel ? (
        <View style={styles.tag}>
          <AppText preset="caption" style={styles.tagText}>
            {wallet.walletLabel}
          </AppText>
        </View>
      ) : null}
      {onChange && (
        <MaterialIcons aria-hidden name="keyboard-arrow-down" size={24} color={colors.textMuted} />
      )}
    </Pressable>
  );
}

const useStyles = themedStyles(({ card, radius, spacing, tag }) => ({
  card: {
    ...card,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 64,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.lg,
  },
  pressed: { opacity: 0.6 },
  name: { flex: 1 },
  tag: {
    flexShrink: 1,
    paddingVertical: 2,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
    backgroundColor: tag.accent.bg,
  },
  tagText: { color: tag.accent.text },
}));
