/*
 * Offers the shared gift card themes as a horizontal radio group of coloured swatches. The chosen
 * theme belongs to the caller, and a tap hands back the whole theme object rather than its id.
 */
import { GIFT_CARD_THEMES, type GiftCardTheme } from '@tavrin/shared-domain';
import { Pressable, ScrollView } from 'react-native';

import { useTranslation } from '@/i18n';
import { themedStyles } from '@/ui/theme';

type Props = { chosen: GiftCardTheme; onChoose: (theme: GiftCardTheme) => void };

/** The designs of a gift, by colour. */
export function ThemePicker({ chosen, onChoose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <ScrollView
      horizontal
      role="radiogroup"
      aria-label={t('giftCard.chooseTheme')}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.row}
    >
      {GIFT_CARD_THEMES.map((theme) => {
        // Compared by id, so a chosen theme that is an equal copy and not the very object from the
        // list is still marked.
        const isChosen = theme.id === chosen.id;
        return (
          <Pressable
            key={theme.id}
            testID={`gift-card-theme-${theme.id}`}
            role="radio"
            aria-label={t(theme.labelKey)}
            aria-checked={isChosen}
            onPress={() => onChoose(theme)}
            style={[
              styles.swatch,
              { backgroundColor: theme.gradientFrom },
              isChosen && styles.chosen,
            ]}
          />
        );
      })}
    </ScrollView>
  );
}

/**
 * Each swatch has its 3-point border from the start, only transparent. Choosing one changes just
 * the colour, and the swatch stays 56 by 56 with 50 inside the border.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  row: { gap: spacing.md, padding: spacing.lg },
  swatch: {
    width: 56,
    height: 56,
    borderRadius: radius.md,
    borderWidth: 3,
    borderColor: 'transparent',
  },
  chosen: { borderColor: colors.text },
}));
