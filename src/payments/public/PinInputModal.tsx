import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, KeyboardAvoidingView, ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AdaptiveModal from '@/ui/AdaptiveModal';
import { AppText } from '@/ui/AppText';
import { Backdrop } from '@/ui/Backdrop';
import { SecondaryButton } from '@/ui/Button';
import { FormError } from '@/ui/form/FormError';
import { themedStyles, useTheme } from '@/ui/theme';

import { PIN_LENGTH, PinField, type PinFieldHandle } from '../pin/PinField';

export type PinInputModalProps = {
  visible: boolean;
  title?: string;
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
  const title = entry.title ?? t('paymentPin.inputPrompt');
  return (
    <AdaptiveModal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={visible}
      onRequestClose={onCancel}
      aria-label={title}
    >
      <KeyboardAvoidingView behavior="padding" style={styles.screen}>
        <View accessibilityViewIsModal style={styles.card}>
          <ScrollView bounces={false} keyboardShouldPersistTaps="handled">
            <View style={styles.content}>
              <PinEntry {...entry} title={title} />
              <SecondaryButton label={t('common.cancel')} onPress={onCancel} />
            </View>
          </ScrollView>
        </View>
        <Backdrop />
      </KeyboardAvoidingView>
    </AdaptiveModal>
  );
}

type EntryProps = Omit<PinInputModalProps, 'visible' | 'onCancel'> & { title: string };

/** Lives as long as the window is open, and the digits with it. */
function PinEntry({ title, errorMessage, attempt = 0, isBusy, onSubmit, testID }: EntryProps) {
  const styles = useStyles();
  const { colors } = useTheme();
  const field = useRef<PinFieldHandle>(null);
  const [typed, setTyped] = useState({ attempt, digits: '' });

  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [attempt]);

  function change(digits: string) {
    setTyped({ attempt, digits });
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
      {isBusy ? <ActivityIndicator color={colors.accent} /> : null}
      {errorMessage && !isBusy ? <FormError text={errorMessage} /> : null}
    </>
  );
}

/** Before that, the window isn't there yet to bring up the keyboard. */
const FOCUS_DELAY_MS = 100;

const useStyles = themedStyles(({ colors, radius, shadow, spacing }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing._2xl },
  card: {
    zIndex: 1,
    width: '100%',
    maxWidth: 520,
    flexShrink: 1,
    overflow: 'hidden',
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
    ...shadow.float,
  },
  content: { padding: spacing._2xl, gap: spacing.xl },
  title: { textAlign: 'center' },
  field: { alignItems: 'center' },
}));
