/*
 * Shows the page where a payment PIN is set or changed. The hook usePaymentPin owns the digits,
 * the errors and the saving; the screen waits for its loaded status, picks two or three rows by
 * pinConfigured and hands them down with the hook's state. Digits travel up through change and
 * come back as pins, while the focus hops from field to field through refs kept in PinRows.
 */
import { useEffect, useRef } from 'react';
import { KeyboardAvoidingView, ScrollView, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { FormError } from '@/ui/form/FormError';
import { LoadedPage } from '@/ui/LoadedPage';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { PIN_LENGTH, PinField, type PinFieldHandle } from './PinField';
import { type PinName, usePaymentPin } from './usePaymentPin';

/**
 * The order here is the order on screen and of the focus. As module constants both lists keep
 * their identity between renders, so the focus effect in PinRows doesn't run again at each digit.
 */
const firstPin: [PinName, TextKey][] = [
  ['new', 'paymentSecurity.enterPin'],
  ['confirm', 'paymentSecurity.confirmNewPin'],
];
const otherPin: [PinName, TextKey][] = [
  ['current', 'paymentSecurity.enterCurrentPin'],
  ['new', 'paymentSecurity.enterNewPin'],
  ['confirm', 'paymentSecurity.confirmNewPin'],
];

export function PaymentSecurityPinScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const pin = usePaymentPin();

  return (
    <TitledPage title={t('paymentSecurity.pinScreenTitle')} material="chrome">
      <LoadedPage loaded={pin.status}>
        {({ pinConfigured }) => (
          <KeyboardAvoidingView behavior="padding" style={styles.page}>
            <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
              <PinRows rows={pinConfigured ? otherPin : firstPin} {...pin} />
              {pin.errorText && <FormError text={pin.errorText} />}
              <PrimaryButton
                testID="payment-security-pin-submit"
                label={t('paymentSecurity.pinSubmit')}
                disabled={!pin.canSubmit}
                loading={pin.isBusy}
                onPress={pin.submit}
              />
            </ScrollView>
          </KeyboardAvoidingView>
        )}
      </LoadedPage>
    </TitledPage>
  );
}

type RowsProps = { rows: typeof firstPin } & Pick<
  ReturnType<typeof usePaymentPin>,
  'pins' | 'change'
>;

/** The keypad stays up from the first digit of the first PIN to the last one of the last. */
function PinRows({ rows, pins, change }: RowsProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  // One slot for each row, by index; React puts null in when a field unmounts.
  const fields = useRef<(PinFieldHandle | null)[]>([]);

  // A switch from one list to the other puts the focus back on the first row.
  useEffect(() => {
    const timer = setTimeout(() => fields.current[0]?.focus(), 100); // once the page has slid in
    return () => clearTimeout(timer);
  }, [rows]);

  return rows.map(([name, label], index) => (
    <View key={name} style={styles.row}>
      <AppText aria-hidden preset="subhead">
        {t(label)}
      </AppText>
      <PinField
        ref={(field) => {
          fields.current[index] = field;
        }}
        testID={`payment-security-pin-${name}-hidden-input`}
        label={t(label)}
        digits={pins[name]}
        onChange={(digits) => {
          change(name, digits);
          // The sixth digit moves on: with three rows, index 0 goes to 1 and 1 to 2. After the
          // last row there is no field to focus, so the focus stays.
          if (digits.length === PIN_LENGTH) fields.current[index + 1]?.focus();
        }}
      />
    </View>
  ));
}

const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  content: {
    width: '100%',
    maxWidth: 352,
    alignSelf: 'center',
    padding: spacing._2xl,
    gap: spacing._2xl,
  },
  row: { gap: spacing.md },
}));
