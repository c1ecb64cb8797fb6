/*
 * Draws one airdrop of the list: its merchant, action, text and Token, and how its claim ended.
 * The expiry is worked out once from the item and the clock and then handed to all parts that
 * depend on it, so they agree on the same moment. Claiming and dismissing the success notice are
 * left to the owner through callbacks, while the ways to the Token, the merchant and the wallet
 * are opened from here.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage } from '@/i18n/apiErrors';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { useClock } from '@/loading/useClock';
import { openRoute, replaceRoute } from '@/platform/navigation';
import type { DropboxItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { InlineButton } from '@/ui/form/InlineButton';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

import { DropboxToken } from './DropboxToken';
import { expiryOf, itemText, turningPoints } from './dropboxRules';
import { renderAction } from './renderAction';

type Props = {
  item: DropboxItem;
  /** Somebody came here for this one. */
  isFocused: boolean;
  /** It was claimed just now. */
  showSuccess: boolean;
  /**
   * Takes the item as its argument, so the owner can pass one function to all cards instead of a
   * new one for each, which would defeat the memo below.
   */
  onClaim: (item: DropboxItem) => void;
  onDismissSuccess: () => void;
};

/**
 * The memo compares props by identity, so a changed item has to arrive as a new object. Focus and
 * success come as booleans rather than ids: when another item is claimed, only the cards whose
 * flag flips get different values, as long as the callbacks stay the same functions.
 */
export const DropboxItemCard = memo(function DropboxItemCard({
  item,
  isFocused,
  showSuccess,
  onClaim,
  onDismissSuccess,
}: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  // The expiry depends on the time as well as on the item, so it can change while the item stays
  // the same.
  const expiry = expiryOf(item, useClock(turningPoints(item)));
  // Either a style or false, which a style list ignores.
  const faint = expiry.isDimmed && styles.faint;
  const text = itemText(item, expiry, t);
  const { tokenAddress, claimStatus, errorMessage } = item;
  // Stays undefined without an address. The Token's box is then no button, and renderAction is
  // told that there is nothing to open.
  const openToken = tokenAddress
    ? () => openRoute('/card-detail', { address: tokenAddress })
    : undefined;

  return (
    <View testID="dropbox-item-card" style={[styles.card, isFocused && styles.focused]}>
      <View testID="dropbox-item-content" style={styles.content}>
        <View style={[styles.line, styles.wrapping]}>
          <AppText preset="footnote" style={styles.kind}>
            {t('dropbox.reminderTitle')}
          </AppText>
          <AppText preset="caption" style={styles.time}>
            {formatLocalizedDateTime(item.createdAt, i18n.language)}
          </AppText>
        </View>
        {(item.merchantName || item.merchantLocation) && (
          <View style={[styles.line, styles.wrapping]}>
            <Merchant item={item} isDimmed={expiry.isDimmed} />
            {renderAction(item, expiry, { onClaim: () => onClaim(item), onOpenToken: openToken })}
          </View>
        )}
        {text !== '' && (
          <AppText preset="subhead" numberOfLines={3} style={faint}>
            {text}
          </AppText>
        )}
        <DropboxToken item={item} expiry={expiry} onPress={openToken} />
        {claimStatus === 'FAILED' && errorMessage ? (
          <AppText preset="footnote" style={styles.failure}>
            {t('dropbox.stateFailedReason', {
              message: getLocalizedApiErrorMessage(t, errorMessage, 'dropbox.claimFailedToast'),
            })}
          </AppText>
        ) : null}
        {showSuccess && (
          <View testID="dropbox-success-notice" aria-live="polite" style={styles.line}>
            <AppText preset="subhead" style={styles.success}>
              {t('dropbox.claimSuccessTitle')}
            </AppText>
            <InlineButton label="✕" aria-label={t('common.close')} onPress={onDismissSuccess} />
          </View>
        )}
        {claimStatus === 'CLAIMED' && (
          <View style={styles.link}>
            <InlineButton
              label={t('dropbox.viewInWallet')}
              onPress={() => replaceRoute('/(tabs)')}
            />
          </View>
        )}
      </View>
    </View>
  );
});

/**
 * Without an id the row is disabled and has no button role, so the merchant page is not opened
 * with an undefined id. The name may be missing while a location is there; a missing or blank one,
 * such as two spaces, gives the avatar a question mark as its label.
 */
function Merchant({ item, isDimmed }: { item: DropboxItem; isDimmed: boolean }) {
  const styles = useStyles();
  const { merchantId, merchantName, merchantLocation, merchantLogoUrl } = item;
  const faint = isDimmed && styles.faint;
  return (
    <Pressable
      testID="dropbox-merchant"
      role={merchantId ? 'button' : undefined}
      disabled={!merchantId}
      onPress={() => openRoute('/merchant-detail', { id: merchantId })}
      style={({ pressed }) => [styles.merchant, pressed && styles.pressed]}
    >
      <Avatar
        circle
        size={LIST_METRICS.avatarSize}
        label={merchantName?.trim() || '?'}
        imageUrl={merchantLogoUrl}
      />
      <View style={styles.names}>
        {merchantName ? (
          <AppText preset="headline" numberOfLines={2} style={faint}>
            {merchantName}
          </AppText>
        ) : null}
        {merchantLocation ? (
          <AppText preset="footnote" numberOfLines={1} style={[styles.muted, faint]}>
            {merchantLocation}
          </AppText>
        ) : null}
      </View>
    </Pressable>
  );
}

/**
 * The least width of the merchant grows with the headline font: a size of 17 gives 170. With a gap
 * of 12 and a button of 100 the line then needs 282, so it fits into 300, but in 260 the button
 * wraps below. In the top line the title may shrink, while the time keeps its width.
 */
const useStyles = themedStyles(({ card, colors, spacing, tag, typography }) => ({
  card: { ...card, marginHorizontal: spacing.lg, marginTop: spacing.md },
  focused: { backgroundColor: colors.highlightSoft },
  content: { gap: spacing.md, padding: spacing.lg },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
  },
  wrapping: { flexWrap: 'wrap', rowGap: spacing.xs },
  kind: { flexShrink: 1, fontWeight: '600' },
  time: { flexShrink: 0, color: colors.textMuted },
  muted: { color: colors.textMuted },
  faint: { opacity: 0.45 },
  merchant: {
    flex: 1,
    minWidth: 10 * typography.headline.fontSize, // else the button goes below
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
  },
  names: { flex: 1 },
  pressed: { opacity: 0.7 },
  failure: { color: colors.dangerText },
  success: { fontWeight: '600', color: tag.success.text },
  link: { alignSelf: 'flex-start', marginLeft: -4 },
}));
