/** How a gift to a friend can look. Gifts store the id; the two keys name texts of the app. */
export const GIFT_CARD_THEMES = [
  {
    id: 'thanks',
    labelKey: 'giftCard.themeThanks',
    blessingKey: 'giftCard.blessingThanks',
    emoji: '🙏',
    gradientFrom: '#0EA5A5',
    gradientTo: '#22C55E',
  },
  {
    id: 'birthday',
    labelKey: 'giftCard.themeBirthday',
    blessingKey: 'giftCard.blessingBirthday',
    emoji: '🎂',
    gradientFrom: '#EC4899',
    gradientTo: '#8B5CF6',
  },
  {
    id: 'newyear',
    labelKey: 'giftCard.themeNewYear',
    blessingKey: 'giftCard.blessingNewYear',
    emoji: '🎉',
    gradientFrom: '#DC2626',
    gradientTo: '#F59E0B',
  },
  {
    id: 'christmas',
    labelKey: 'giftCard.themeChristmas',
    blessingKey: 'giftCard.blessingChristmas',
    emoji: '🎄',
    gradientFrom: '#166534',
    gradientTo: '#DC2626',
  },
  {
    id: 'holiday',
    labelKey: 'giftCard.themeHoliday',
    blessingKey: 'giftCard.blessingHoliday',
    emoji: '🎊',
    gradientFrom: '#F97316',
    gradientTo: '#FACC15',
  },
  {
    id: 'anniversary',
    labelKey: 'giftCard.themeAnniversary',
    blessingKey: 'giftCard.blessingAnniversary',
    emoji: '💐',
    gradientFrom: '#4F46E5',
    gradientTo: '#3B82F6',
  },
  {
    id: 'mothersday',
    labelKey: 'giftCard.themeMothersDay',
    blessingKey: 'giftCard.blessingMothersDay',
    emoji: '🌷',
    gradientFrom: '#FB7185',
    gradientTo: '#F472B6',
  },
  {
    id: 'fathersday',
    labelKey: 'giftCard.themeFathersDay',
    blessingKey: 'giftCard.blessingFathersDay',
    emoji: '👔',
    gradientFrom: '#1E293B',
    gradientTo: '#3B82F6',
  },
] as const;

/**
 * A union of the eight entries' literal types, taken from the array itself, so an entry added or
 * removed there changes this type too. It depends on `as const`: without it, each id would widen
 * to a plain string.
 */
export type GiftCardTheme = (typeof GIFT_CARD_THEMES)[number];

/**
 * Looks for an exact, case-sensitive match and returns the shared entry itself, not a copy:
 * 'newyear' finds its theme, 'NewYear' does not. Null, undefined and unknown ids match nothing and
 * give undefined, so a caller needs its own fallback for a gift whose stored id has no entry here.
 */
export const getGiftCardTheme = (id: string | null | undefined): GiftCardTheme | undefined =>
  GIFT_CARD_THEMES.find((theme) => theme.id === id);
