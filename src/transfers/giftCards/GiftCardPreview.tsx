/*
 * Shows a gift on the coloured card: merchant and theme badge on top, then the card's name, a line
 * of details and, if there is one, the giver's message. The theme is looked up by its id and
 * supplies both the gradient and the badge. What concerns the card's shape goes through to the
 * shell unchanged.
 */
import { getGiftCardTheme } from '@tavrin/shared-domain';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { BrandedCardShell, type CardShape } from './BrandedCardShell';
import { CardDivider } from './CardDivider';
import { cardText } from './cardText';

type Props = CardShape & {
  merchantName: string;
  cardName: string;
  /**
   * Gets a second line where useIsCrowded says that room is short.
   */
  metaLine: string;
  /**
   * Null or empty leaves out the divider, too.
   */
  blessingMessage?: string | null;
  /** An id that no theme has leaves the card in its own colours. */
  themeId?: string | null;
  testID?: string;
  blessingTestID?: string;
};

/** A gift as its giver dressed it. */
export function GiftCardPreview({
  merchantName,
  cardName,
  metaLine,
  blessingMessage,
  themeId,
  testID = 'gift-card-preview',
  blessingTestID,
  ...shape
}: Props) {
  const { t } = useTranslation();
  const isCrowded = useIsCrowded();
  // Without a theme both gradient colours are undefined, which makes the shell's default
  // parameters step in, and the badge is left out. On a muted card the theme's colours give way to
  // grey, but its badge stays.
  const theme = getGiftCardTheme(themeId);
  return (
    <BrandedCardShell
      {...shape}
      testID={testID}
      gradientFrom={theme?.gradientFrom}
      gradientTo={theme?.gradientTo}
    >
      <View style={cardText.header}>
        <AppText preset="tiny" numberOfLines={1} style={cardText.merchant}>
          {merchantName.toUpperCase()}
        </AppText>
        {theme && (
          <AppText preset="caption" numberOfLines={1} style={cardText.badge}>
            {`${t(theme.labelKey)} ${theme.emoji}`}
          </AppText>
        )}
      </View>
      <AppText preset="title3" numberOfLines={2} style={cardText.strong}>
        {cardName}
      </AppText>
      <AppText preset="footnote" numberOfLines={isCrowded ? 2 : 1} style={cardText.soft}>
        {metaLine}
      </AppText>
      {blessingMessage ? (
        <>
          <CardDivider />
          <AppText
            preset="footnote"
            testID={blessingTestID}
            numberOfLines={4}
            style={cardText.message}
          >
            {blessingMessage}
          </AppText>
        </>
      ) : null}
    </BrandedCardShell>
  );
}
