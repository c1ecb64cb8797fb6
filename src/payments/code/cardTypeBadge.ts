/*
 * Gives each card type a theme colour and an icon, both looked up through one table with a common
 * fallback.
 */
import type { AppIconName } from '@/ui/AppIcon';
import type { ThemeColors } from '@/ui/theme';

type Badge = { color: keyof ThemeColors; icon: AppIconName };

const gift: Badge = { color: 'accent', icon: 'gift' };

/**
 * `undefined` in the value type makes the compiler insist on a fallback for types that aren't
 * listed.
 */
const badges: { readonly [tokenType: string]: Badge | undefined } = {
  GREETING: gift,
  GIFT_CARD: gift,
  COUPON: { color: 'highlight', icon: 'tag' },
  TICKET: { color: 'violet', icon: 'ticket' },
  MEMBERSHIP: { color: 'info', icon: 'card' },
};

/**
 * COUPON gives a highlight tag; an unlisted type gives a success-coloured wallet.
 */
const badgeOf = (tokenType: string): Badge =>
  badges[tokenType] ?? { color: 'success', icon: 'wallet' };

export const getCardTypeColor = (colors: ThemeColors, tokenType: string) =>
  colors[badgeOf(tokenType).color];

export const getCardTypeIcon = (tokenType: string) => badgeOf(tokenType).icon;
