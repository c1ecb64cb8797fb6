/*
 * Offers the three visibilities of a post as chips that act as radio buttons. The parent holds the
 * choice: a tap reports the value, and the chip is marked once that value comes back as chosen.
 */
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import type { PostVisibility } from '@/services/api/types';
import { Chip } from '@/ui/Chip';
import { themedStyles } from '@/ui/theme';

/**
 * The order here is the order on the screen, from the widest audience to the narrowest. The values
 * also end up in the test ids, as in compose-vis-PUBLIC.
 */
const choices: { value: PostVisibility; label: TextKey }[] = [
  { value: 'PUBLIC', label: 'ledger.visPublic' },
  { value: 'FRIENDS', label: 'ledger.visFriends' },
  { value: 'PRIVATE', label: 'ledger.permSelf' },
];

type Props = {
  chosen: PostVisibility;
  isDisabled: boolean;
  /**
   * Also called when the chosen chip is tapped again, unless the chip itself prevents it.
   */
  onChoose: (visibility: PostVisibility) => void;
};

export function VisibilityChoice({ chosen, isDisabled, onChoose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View role="radiogroup" style={styles.row}>
      {choices.map(({ value, label }) => (
        <Chip
          key={value}
          testID={`compose-vis-${value}`}
          role="radio"
          label={t(label)}
          isSelected={value === chosen}
          disabled={isDisabled}
          onPress={() => onChoose(value)}
        />
      ))}
    </View>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.sm },
}));
