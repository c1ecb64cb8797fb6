import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import type { DropboxItem } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { FinalPressable } from '@/ui/rest/FinalPressable';
import { themedStyles, useTheme } from '@/ui/theme';

import { airdropActionStyles } from '../airdropActionStyles';
import type { Expiry } from './dropboxRules';

type Presses = { onClaim: () => void; onOpenToken?: () => void };

/** What can be done with an item, or what has become of it. */
export function renderAction(
  { claimStatus }: DropboxItem,
  { isTokenExpired, isClaimOver }: Expiry,
  { onClaim, onOpenToken }: Presses,
) {
  switch (claimStatus) {
    case 'UNCLAIMED':
      if (isTokenExpired) return <Ended text="dropbox.stateTokenExpired" />;
      if (isClaimOver) return <Ended text="dropbox.stateExpired" />;
      return <ClaimButton onPress={onClaim} />;
    case 'PROCESSING':
      return <Claiming />;
    case 'CLAIMED':
      return <Claimed onPress={onOpenToken} />;
    case 'EXPIRED':
      return <Ended text="dropbox.stateExpired" />;
    case 'FAILED':
      return <ClaimButton isRetry onPress={onClaim} />;
    default:
      return null; // a status that this app doesn't know yet
  }
}

function ClaimButton({ isRetry = false, onPress }: { isRetry?: boolean; onPress: () => void }) {
  const { t } = useTranslation();
  const look = useActionStyles();
  const styles = useStyles();
  return (
    <FinalPressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [isRetry ? look.retry : look.button, pressed && styles.pressed]}
    >
      <AppText style={isRetry ? look.retryText : look.text}>
        {t(isRetry ? 'dropbox.stateFailed' : 'dropbox.stateUnclaimed')}
      </AppText>
    </FinalPressable>
  );
}

function Claiming() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View aria-busy aria-live="polite" style={styles.claiming}>
      <Spinner aria-hidden testID="dropbox-item-spinner" size="small" color={colors.highlight} />
      <AppText preset="footnote" style={styles.muted}>
        {t('dropbox.stateProcessing')}
      </AppText>
    </View>
  );
}

function Claimed({ onPress }: { onPress?: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const look = useActionStyles();
  const styles = useStyles();
  return (
    <Pressable
      role={onPress && 'button'}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [look.claimed, pressed && styles.pressed]}
    >
      <AppIcon name="check-circle" size={14} color={colors.success} />
      <AppText style={look.claimedText}>{t('dropbox.stateClaimed')}</AppText>
    </Pressable>
  );
}

function Ended({ text }: { text: TextKey }) {
  const { t } = useTranslation();
  const look = useActionStyles();
  return (
    <View style={[look.button, look.disabled]}>
      <AppText style={[look.text, look.disabledText]}>{t(text)}</AppText>
    </View>
  );
}

const useActionStyles = themedStyles(airdropActionStyles);

const useStyles = themedStyles(({ colors, spacing }) => ({
  claiming: { flexShrink: 0, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  muted: { color: colors.textMuted },
  pressed: { opacity: 0.7 },
}));
