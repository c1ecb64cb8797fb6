/*
 * Shows a merchant as a card with two separate actions: the card itself and a chat button at its
 * right. The card's press area is a layer of its own behind the content, and the content lets
 * touches fall through to it. The chat button stays the one part in front that catches them.
 * Everything shown comes from props; the card holds no state.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Path } from 'react-native-svg';

import { useTranslation } from '@/i18n';

import { AppText } from './AppText';
import Avatar from './Avatar';
import { IconSvg } from './IconSvg';
import { iosShadow, palette } from './staticTokens';

export type MerchantCardProps = {
  name: string;
  addressLine?: string;
  initials: string;
  logoUrl?: string;
  /** Only the balance of the first one is shown. */
  tokens?: readonly { name: string; symbol: string; balance: string }[];
  /**
   * Only puts a pin before the name; the order of a list is up to the caller.
   */
  pinned?: boolean;
  /**
   * Zero hides the badge. Up to 9 the number itself is shown, and from 10 on it reads "9+", which
   * keeps the badge small.
   */
  unreadCount?: number;
  onPress?: () => void;
  onMessagePress?: () => void;
};

export default function MerchantCard({
  name,
  addressLine,
  initials,
  logoUrl,
  tokens = [],
  pinned = false,
  unreadCount = 0,
  onPress,
  onMessagePress,
}: MerchantCardProps) {
  const { t } = useTranslation();
  // Undefined for an empty list, which leaves out the whole balance block. With three tokens the
  // block shows the balance of the first, and its name followed by " +2"; an empty name gives way
  // to the symbol.
  const [firstToken] = tokens;

  // The order matters: the press area comes first and so lies beneath its siblings. A new piece of
  // content needs `untouchable`, or it swallows the presses meant for the card. The press area has
  // no text inside, so the name is its label.
  return (
    <View style={styles.card}>
      {/* Behind the content, as the chat button can't stand inside another button. */}
      <Pressable
        testID="consumer-v1-merchant-card"
        role="button"
        aria-label={name}
        onPress={onPress}
        style={({ pressed }) => [styles.pressArea, pressed && styles.pressed]}
      />
      <View style={styles.untouchable}>
        <Avatar label={initials} imageUrl={logoUrl} size={48} />
      </View>
      <View style={[styles.body, styles.untouchable]}>
        <View style={styles.nameRow}>
          {pinned && <PinIcon />}
          <AppText numberOfLines={1} style={styles.name}>
            {name}
          </AppText>
        </View>
        {addressLine ? (
          <AppText numberOfLines={1} style={styles.address}>
            {addressLine}
          </AppText>
        ) : null}
      </View>
      <View style={styles.rightColumn}>
        <Pressable
          testID="consumer-v1-merchant-message"
          role="button"
          aria-label={t('merchantDetail.chatWithMerchant')}
          onPress={onMessagePress}
          hitSlop={10}
          style={styles.messageButton}
        >
          <MessageIcon />
          {unreadCount > 0 && (
            <View style={styles.badge}>
              <AppText style={styles.badgeText}>{unreadCount > 9 ? '9+' : unreadCount}</AppText>
            </View>
          )}
        </Pressable>
        {firstToken && (
          <View style={[styles.balanceBlock, styles.untouchable]}>
            <AppText numberOfLines={1} style={styles.balance}>
              {firstToken.balance}
            </AppText>
            <AppText numberOfLines={1} style={styles.tokenName}>
              {firstToken.name || firstToken.symbol}
              {tokens.length > 1 && ` +${tokens.length - 1}`}
            </AppText>
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * Drawn in a box of 24 units and shown at 13, so the stroke of 1.8 comes out about one unit wide.
 */
const PinIcon = () => (
  <IconSvg width={13} height={13} viewBox="0 0 24 24">
    <Path
      d="M8 2h8M9.5 2v6L6 13h12l-3.5-5V2M12 17v5"
      stroke={palette.warning}
      strokeWidth={1.8}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </IconSvg>
);

const MessageIcon = () => (
  <IconSvg width={14} height={14} viewBox="0 0 24 24">
    <Path
      d="M7 18.4A9 8 0 1 1 11 20l-6.5 2z"
      stroke={palette.textSecondary}
      strokeWidth={1.6}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </IconSvg>
);

/**
 * `box-none` on the right column lets touches between its children reach the card, while the chat
 * button still gets its own. That button is 28 wide, and its `hitSlop` of 10 on both sides makes
 * it 48 to the finger. The body may shrink to nothing and the right column not at all, so a long
 * name is cut off before it can push the balance out. The badge grows sideways from 14 when "9+"
 * needs more room.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    backgroundColor: '#FFFFFF',
    borderRadius: 20,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(198,198,202,0.30)',
    ...iosShadow.card,
  },
  pressArea: { position: 'absolute', inset: 0, borderRadius: 20 },
  pressed: { backgroundColor: '#F0F0F0' },
  untouchable: { pointerEvents: 'none' },
  body: { flex: 1, minWidth: 0 },
  nameRow: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: '#191C1E' },
  address: { marginTop: 3, fontSize: 12, color: '#5A666F' },
  rightColumn: { flexShrink: 0, alignItems: 'center', gap: 6, pointerEvents: 'box-none' },
  messageButton: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#F2F4F7',
  },
  badge: {
    position: 'absolute',
    top: -3,
    right: -3,
    minWidth: 14,
    height: 14,
    borderRadius: 7,
    paddingHorizontal: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.danger,
  },
  badgeText: { fontSize: 9, lineHeight: 11, fontWeight: '700', color: palette.textInverse },
  balanceBlock: { alignItems: 'center' },
  balance: { fontSize: 15, fontWeight: '700', color: '#191C1E' },
  tokenName: {
    marginTop: 1,
    fontSize: 10,
    letterSpacing: 0.3,
    textTransform: 'uppercase',
    color: '#76777B',
  },
});
