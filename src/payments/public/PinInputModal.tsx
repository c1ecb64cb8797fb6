/*
 * Asks for a PIN in a floating card and hands it over as soon as it is complete. The owner
 * controls the visibility, the error, the busy state and the attempt number; the digits live in
 * PinEntry inside the card. To ask again the owner changes attempt, which empties the boxes and is
 * passed to the focus hook as well. Submitting doesn't close the card by itself.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { SecondaryButton } from '@/ui/Button';
import { FloatingCard } from '@/ui/FloatingCard';
import { FormError } from '@/ui/form/FormError';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { useOpeningFocus } from '@/ui/useOpeningFocus';

import { PIN_LENGTH, PinField, type PinFieldHandle } from '../pin/PinField';

type PinInputModalProps = {
  visible: boolean;
  title?: string;
  /**
   * Hidden while a check runs, so that the last error doesn't stand beside the spinner.
   */
  errorMessage?: string | null;
  /** Another number asks again, with empty boxes. */
  attempt?: number;
  /** The PIN is being checked. */
  isBusy?: boolean;
  /** Called with the sixth digit; the owner closes the window. */
  onSubmit: (pin: string) => void;
  /** For the button and the back key. */
  onCancel: () => void;
  /** Of the field that takes the digits. */
  testID?: string;
};

export function PinInputModal({ visible, onCancel, ...entry }: PinInputModalProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Serves as the label of the card and, passed down, as the heading and the name of the field.
  const title = entry.title ?? t('paymentPin.inputPrompt');
  return (
    <FloatingCard visible={visible} label={title} onClose={onCancel} style={styles.card}>
      <ScrollView
        bounces={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        <PinEntry {...entry} title={title} />
        <SecondaryButton label={t('common.cancel')} onPress={onCancel} />
      </ScrollView>
    </FloatingCard>
  );
}

type EntryProps = Omit<PinInputModalProps, 'visible' | 'onCancel'> & { title: string };

/** Lives as long as the window is open, and the digits with it. */
function PinEntry({ title, errorMessage, attempt = 0, isBusy, onSubmit, testID }: EntryProps) {
  const styles = useStyles();
  const { colors } = useTheme();
  const field = useOpeningFocus<PinFieldHandle>(attempt);
  // Digits are stored with the attempt they were typed in. If '123456' belongs to attempt 0 and
  // attempt becomes 1, the comparison fails and the boxes are empty in that very render, with no
  // effect to reset them.
  const [typed, setTyped] = useState({ attempt, digits: '' });

  function change(digits: string) {
    setTyped({ attempt, digits });
    // Passes the argument on, since typed still holds the old digits until the next render.
    if (digits.length === PIN_LENGTH) onSubmit(digits);
  }

  return (
    <>
      <AppText role="heading" preset="headline" style={styles.title}>
        {title}
      </AppText>
      <View style={styles.field}>
        <PinField
          ref={field}
          label={title}
          digits={typed.attempt === attempt ? typed.digits : ''}
          onChange={change}
          testID={testID}
        />
      </View>
      {isBusy ? <Spinner color={colors.accent} /> : null}
      {errorMessage && !isBusy ? <FormError text={errorMessage} /> : null}
    </>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  card: { maxWidth: 520 },
  content: { padding: spacing._2xl, gap: spacing.xl },
  title: { textAlign: 'center' },
  field: { alignItems: 'center' },
}));
