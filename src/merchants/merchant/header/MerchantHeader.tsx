/*
 * Draws the top of the merchant's page: the cover, the logo with the chat button, name, type of
 * business, opening state, address and a link to further details. It works from the merchant it is
 * given and leaves out the parts whose data is missing. The scroll position goes on to the cover
 * image, and the chat object holds both the state and the action of the button.
 */
import { type Animated, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ConsumerMerchant } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { LIST_METRICS } from '@/ui/listStyles';
import { COVER_HEIGHT, StretchyCoverImage } from '@/ui/StretchyCoverImage';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget, touchTargetSlop } from '@/ui/touchTarget';

import { OpenNow } from '../../hours/OpenNow';
import { MerchantLogo } from './MerchantLogo';
import type { MerchantChat } from './useMerchantChat';

/**
 * The scroll position is an Animated.Value, so the cover can follow it without a new render of
 * this header for each movement.
 */
type Props = { merchant: ConsumerMerchant; chat: MerchantChat; scrollY: Animated.Value };

/** Who the merchant is. */
export function MerchantHeader({ merchant, chat, scrollY }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { id, name, coverUrl, businessType, address } = merchant;
  // The scrim comes after the image and so lies on top of it. Without a cover it darkens the plain
  // accent colour more strongly, 0.42 against 0.25. The conditions on texts end in null, because
  // with && an empty string would itself become a child of the View. A type of business that has
  // no translation is shown as it came.
  return (
    <View testID="consumer-merchant-detail-hero">
      <View testID="issuer-cover" style={styles.cover}>
        {coverUrl ? (
          <StretchyCoverImage testID="merchant-cover-image" uri={coverUrl} scrollY={scrollY} />
        ) : null}
        <View testID="issuer-cover-scrim" style={[styles.scrim, !coverUrl && styles.darkScrim]} />
      </View>

      <View style={styles.content}>
        <View testID="consumer-merchant-detail-overview-card" style={styles.logoRow}>
          <MerchantLogo name={name} logoUrl={merchant.logoUrl} />
          {merchant.messageEntryVisible && <ChatButton chat={chat} />}
        </View>
        <View>
          <AppText role="heading" preset="title2">
            {name}
          </AppText>
          {businessType ? (
            <AppText
              testID="consumer-merchant-detail-status-strip"
              preset="subhead"
              style={styles.muted}
            >
              {t(`businessType.${businessType}`, { defaultValue: businessType })}
            </AppText>
          ) : null}
        </View>
        <OpenNow merchant={merchant} testID="issuer-business-status" preset="footnote" />
        {address ? (
          <AppText preset="footnote" style={styles.muted}>
            {t('merchantDetail.addressLine', { address })}
          </AppText>
        ) : null}
        <Pressable
          testID="issuer-view-info"
          role="link"
          onPress={() => openRoute('/issuer-info', { merchantId: id })}
          style={({ pressed }) => [styles.link, pressed && styles.pressed]}
        >
          <AppText preset="footnote" style={styles.linkText}>
            {t('issuer.viewDetail')}
          </AppText>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * Starts the chat and shows that it is opening. Both come from the chat object, so the button has
 * no state to keep in step: while isOpening holds, it is disabled, reported as busy and labelled
 * accordingly, and a further tap does nothing.
 */
function ChatButton({ chat: { isOpening, open } }: { chat: MerchantChat }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The 34 given to touchTargetSlop is the minHeight of the chat style; change them together, or
  // the touch area no longer fits the button. In the style list opening follows pressed, so its
  // opacity of 0.55 wins over 0.7 if both apply.
  return (
    <Pressable
      testID="consumer-merchant-detail-chat-action"
      role="button"
      aria-busy={isOpening}
      disabled={isOpening}
      onPress={open}
      hitSlop={touchTargetSlop(44, 34)}
      style={({ pressed }) => [styles.chat, pressed && styles.pressed, isOpening && styles.opening]}
    >
      <AppText preset="footnote" style={styles.chatText}>
        {isOpening ? t('merchantDetail.openingChat') : t('merchantDetail.chatWithMerchant')}
      </AppText>
    </Pressable>
  );
}

/**
 * The negative top margin of logoRow pulls the logo and the chat button 24 up over the lower edge
 * of the cover. This works because the content is drawn after the cover; in the other order the
 * cover would hide that part. The chat button may shrink, so a long label wraps within the row and
 * the button grows in height from its minimum of 34.
 */
const useStyles = themedStyles(({ colors, buttons, radius, spacing }) => ({
  cover: { height: COVER_HEIGHT, backgroundColor: colors.accent },
  scrim: { position: 'absolute', inset: 0, backgroundColor: 'rgba(0,0,0,0.25)' },
  darkScrim: { backgroundColor: 'rgba(0,0,0,0.42)' },
  content: { paddingHorizontal: LIST_METRICS.horizontalPadding, gap: spacing.xs },
  logoRow: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: spacing.md,
    marginTop: -24,
    marginBottom: spacing.xs,
  },
  muted: { color: colors.textMuted },
  chat: {
    flexShrink: 1,
    minHeight: 34,
    justifyContent: 'center',
    paddingVertical: spacing.xs,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  chatText: { textAlign: 'center', fontWeight: '600', color: buttons.primary.label.color },
  pressed: { opacity: 0.7 },
  opening: { opacity: 0.55 },
  link: { minHeight: minTouchTarget(), alignSelf: 'flex-start', justifyContent: 'center' },
  linkText: { fontWeight: '600', color: colors.accentText },
}));
