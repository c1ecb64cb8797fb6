/*
 * Shows the recipient of a transfer, and beside it the buttons that open the contacts and the
 * scanner. What the form holds decides between the two faces: text that isn't an address yet stays
 * in a field, an address becomes a row with its owner. Changes go up through onChange and come
 * back through the form, so nothing typed is kept here. A chat or a payment request fixes the
 * recipient, which takes away the ways to change it.
 */
import { useRef } from 'react';
import { Pressable, TextInput, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { addressOwnerAvatarUrl } from '@/payments/public/addressOwnerAvatarUrl';
import { PaymentAccountRow } from '@/payments/public/PaymentAccountRow';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { isAddress } from '../../form/recipientRules';
import type { TransferForm } from '../useTransferForm';

/**
 * The field itself is handed to onFocus, and it may be null by its type, so the receiver must
 * allow for that.
 */
type Props = {
  form: TransferForm;
  isBusy: boolean;
  onChange: (text: string) => void;
  onFocus: (field: View | null) => void;
};

/** Whose wallet is paid: a field until there is an address, then its owner. */
export function RecipientSection(props: Props) {
  const { t } = useTranslation();
  const { form, isBusy, onChange } = props;
  const { recipient, lookup, recipientOwner: owner, route } = form;
  // Typing the last character of an address swaps the field for the row, and clearing the
  // recipient brings the field back.
  if (!isAddress(recipient)) return <RecipientField {...props} />;

  // One name for each phase of the lookup. An owner that was found but has no label is shown with
  // the general text for an account.
  const names = {
    none: '',
    looking: t('common.loading'),
    failed: t('send.recipientLookupFailed'),
    found: owner?.label || t('send.toAccount'),
  };
  // Without this the row gets no onChange. During a payment the recipient must stay the one that
  // was confirmed.
  const canChange = !route.chat && !route.request && !isBusy;
  // The key joins owner and address, so the row is built anew when a lookup ends: 'undefined
  // undefined 0xab' becomes 'USER 7 0xab'. The address is in lower case there, so other capitals
  // alone don't rebuild it.
  return (
    <PaymentAccountRow
      // The picture of the last owner mustn't flash beside the name of the next.
      key={`${owner?.type} ${owner?.id} ${recipient.toLowerCase()}`}
      testID="consumer-transfer-recipient-account"
      name={names[lookup.phase]}
      error={lookup.phase === 'failed'}
      address={recipient}
      imageUrl={addressOwnerAvatarUrl(owner)}
      onChange={canChange ? () => onChange('') : undefined}
    />
  );
}

function RecipientField(props: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Points at the View around the input, not at the input, so onFocus gets the whole field.
  const field = useRef<View>(null);
  const { form, isBusy, onChange, onFocus } = props;
  const { route, recipient } = form;
  const placeholder = t('send.recipientPlaceholder');
  // An address may wrap over several lines, so the input is multiline. With blurAndSubmit the
  // return key ends the typing instead of adding a line break. Correction and capitals are off
  // because they would alter an address.
  return (
    <View ref={field}>
      <TextInput
        testID="consumer-transfer-recipient-input"
        aria-label={placeholder}
        placeholder={placeholder}
        placeholderTextColor={colors.textTertiary}
        value={recipient}
        onChangeText={onChange}
        onFocus={() => onFocus(field.current)}
        readOnly={Boolean(route.chat ?? route.request) || isBusy}
        multiline
        autoCapitalize="none"
        autoCorrect={false}
        spellCheck={false}
        enterKeyHint="done"
        submitBehavior="blurAndSubmit"
        style={styles.input}
      />
    </View>
  );
}

type ActionsProps = {
  form: TransferForm;
  isBusy: boolean;
  onOpenContacts: () => void;
  onOpenScanner: () => void;
};

/** Other ways to a recipient than typing. They stand over the wallet, whose address needs the width. */
export function RecipientActions({ form, isBusy, onOpenContacts, onOpenScanner }: ActionsProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { route, lookup, wallet } = form;
  // In a chat the recipient is given, so there is nothing to choose.
  if (route.chat) return null;
  // Holds back the contacts alone. The scanner waits for nothing but a running payment.
  const isUnready = isBusy || lookup.phase === 'looking' || !wallet.session;
  // A payment request treats the two buttons differently: the contacts stay in view but disabled,
  // the scanner is left out.
  return (
    <View style={styles.actions}>
      <IconButton
        testID="consumer-transfer-contacts"
        icon="contacts"
        label={t('chatx.contacts')}
        isDisabled={route.request !== undefined || isUnready}
        onPress={onOpenContacts}
      />
      {!route.request && (
        <IconButton
          testID="consumer-transfer-scan-recipient"
          icon="scan"
          label={t('send.scanTitle')}
          isDisabled={isBusy}
          onPress={onOpenScanner}
        />
      )}
    </View>
  );
}

type IconButtonProps = {
  testID: string;
  icon: AppIconName;
  label: string;
  isDisabled: boolean;
  onPress: () => void;
};

function IconButton({ testID, icon, label, isDisabled, onPress }: IconButtonProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  // The icon has no text, so the label is what a screen reader says. A disabled button looks just
  // like a pressed one.
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={label}
      disabled={isDisabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, (pressed || isDisabled) && styles.faint]}
    >
      <AppIcon name={icon} size={20} color={colors.accent} />
    </Pressable>
  );
}

/**
 * The smallest height keeps the field from jumping when an address wraps onto a second line.
 */
const useStyles = themedStyles(({ colors, spacing, typography }) => ({
  input: {
    minHeight: 72,
    padding: spacing.lg,
    fontFamily: 'Inter_400Regular',
    fontSize: typography.callout.fontSize,
    lineHeight: typography.callout.lineHeight,
    textAlignVertical: 'center',
    color: colors.text,
  },
  actions: { flexDirection: 'row' },
  button: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.4 },
}));
