/*
 * Asks for a last confirmation before an airdrop is claimed, with a description that can scroll
 * above two buttons that stay in place. It keeps no state of its own: the owner decides what is
 * shown and when, and hears of the choice through two callbacks. While a claim is under way both
 * buttons are disabled.
 */
import { Pressable, ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import type { DropboxItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { FloatingCard } from '@/ui/FloatingCard';
import { Spinner } from '@/ui/Spinner';
import { FinalPressable } from '@/ui/rest/FinalPressable';
import { themedStyles } from '@/ui/theme';

import { airdropActionStyles } from '../airdropActionStyles';

type Props = {
  /**
   * Without an item only the heading and the buttons are shown, so the card can be rendered before
   * one is chosen.
   */
  item?: DropboxItem;
  /**
   * Kept apart from the item, so the owner can hide the card without taking its content away.
   */
  visible: boolean;
  /** A claim is under way, maybe that of another item. */
  isBusy: boolean;
  /**
   * Is given no item, so the owner has to remember which one it has asked about.
   */
  onConfirm: () => void;
  /**
   * Serves both the cancel button and the card's own way of closing.
   */
  onClose: () => void;
};

/** Shows what an item brings before it is claimed. */
export function ClaimConfirmModal({ item, visible, isBusy, onConfirm, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The look of the shared airdrop buttons. Local styles stand after it in the style lists and so
  // win: the cancel label takes its colour from styles.cancel, not from look.text.
  const look = useActionStyles();
  return (
    <FloatingCard
      testID="dropbox-claim-confirm"
      visible={visible}
      label={t('dropbox.claimModalTitle')}
      onClose={onClose}
      style={styles.card}
    >
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <AppText role="heading" preset="callout" style={styles.muted}>
          {t('dropbox.claimModalTitle')}
        </AppText>
        {item && (
          <AppText style={styles.figure}>
            {`${item.amount ? formatStoredCentsAmount(item.amount) : ''} ${item.tokenSymbol}`}
          </AppText>
        )}
        {item?.merchantName ? (
          <AppText preset="callout" style={styles.muted}>
            {t('dropbox.claimModalFrom', { merchant: item.merchantName })}
          </AppText>
        ) : null}
      </ScrollView>
      <View style={styles.buttons}>
        <Pressable
          role="button"
          disabled={isBusy}
          onPress={onClose}
          style={({ pressed }) => [
            look.button,
            look.disabled,
            styles.button,
            pressed && styles.pressed,
          ]}
        >
          <AppText style={[look.text, styles.cancel]}>{t('dropbox.claimModalCancel')}</AppText>
        </Pressable>
        <FinalPressable
          role="button"
          aria-label={t('dropbox.claimModalConfirm')}
          aria-busy={isBusy}
          disabled={isBusy}
          onPress={onConfirm}
          style={({ pressed }) => [
            look.button,
            styles.button,
            (pressed || isBusy) && styles.pressed,
          ]}
        >
          <AppText aria-hidden={isBusy} style={[look.text, isBusy && styles.invisible]}>
            {t('dropbox.claimModalConfirm')}
          </AppText>
          {isBusy && <Spinner size="small" color={look.text.color} style={styles.spinner} />}
        </FinalPressable>
      </View>
    </FloatingCard>
  );
}

const useActionStyles = themedStyles(airdropActionStyles);

/**
 * The card takes at most 90% of the height, and its text may shrink but not grow: a short text
 * keeps the card small, a long one scrolls while the buttons stay in view. When busy, the confirm
 * label turns transparent instead of going away and the spinner lies over it, so the button keeps
 * its size.
 */
const useStyles = themedStyles(({ colors, spacing, hairline }) => ({
  card: { maxHeight: '90%' },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { alignItems: 'center', gap: spacing.sm, padding: spacing._2xl },
  muted: { textAlign: 'center', color: colors.textMuted },
  figure: {
    fontSize: 28,
    lineHeight: 36,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
  },
  buttons: {
    flexDirection: 'row',
    gap: spacing.md,
    padding: spacing.lg,
    borderTopWidth: hairline,
    borderTopColor: colors.border,
  },
  button: { flex: 1 },
  cancel: { color: colors.text },
  pressed: { opacity: 0.6 },
  invisible: { opacity: 0 },
  spinner: { position: 'absolute' },
}));
