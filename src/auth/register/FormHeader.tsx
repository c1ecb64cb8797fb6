/*
 * Lays out a row with the back arrow and, if there is a title, a centred heading. The empty box
 * after the title balances the arrow; without it the title would be centred in the remaining room
 * and sit too far right.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { ArrowBackButton } from '@/ui/form/ArrowBackButton';

/**
 * `isBusy` switches the way back off; without a title the arrow stands alone.
 */
type Props = { title?: string; isBusy: boolean; onBack: () => void };

/** The way back and, in the middle, what the form is for. */
export function FormHeader({ title, isBusy, onBack }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <ArrowBackButton disabled={isBusy} onPress={onBack} />
      {title && (
        <>
          <AppText role="heading" preset="headline" style={styles.title}>
            {title}
          </AppText>
          <View style={touchTargetFrame()} />
        </>
      )}
    </View>
  );
}

const useStyles = themedStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, textAlign: 'center' },
}));
