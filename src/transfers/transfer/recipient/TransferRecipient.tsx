/*
 * Shows the receiving account as a section of the payment page: a field for an address, or a row
 * with the owner once the address is valid. The form holds the recipient and the state of its
 * lookup, and changes go back to it through the callbacks. The name in the row comes from a hook
 * that is exported, so that other places can name the same person alike. When the lookup fails,
 * the row stays and a button to try again joins it.
 */
import { isWalletAddress } from '@tavrin/shared-domain';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { addressOwnerAvatarUrl } from '@/payments/public/addressOwnerAvatarUrl';
import { PaymentAccountRow } from '@/payments/public/PaymentAccountRow';
import { useFriendRemarks } from '@/services/friends/useFriendRemarks';
import { TextButton } from '@/ui/Button';

import { PaymentSection } from '../../form/PaymentPage';
import { RecipientButton, RecipientField } from '../../form/RecipientField';
import { recipientOwnerOf } from '../rules/describeTransfer';
import { useSectionTop } from '../useFieldReveal';
import type { TransferForm } from '../useTransferForm';

type ActionsProps = {
  form: TransferForm;
  isBusy: boolean;
  onOpenContacts: () => void;
  onOpenScanner: () => void;
};
/**
 * Here onFocus gets a position as a number, not the field.
 */
type Props = ActionsProps & {
  onChange: (text: string) => void;
  onFocus: (top: number) => void;
};

/** Whose wallet is paid: a field until there is an address, then its owner. */
export function TransferRecipient({ onChange, onFocus, ...props }: Props) {
  const { t } = useTranslation();
  // The position is asked for when the field gains focus, not while rendering, so it is the one
  // that the layout has reported by then.
  const { getTop, onLayout } = useSectionTop();
  const { form, isBusy } = props;
  const { recipient, route } = form;
  // A chat or a request gives the recipient. This one value then drops the hint, locks the field
  // and takes the change button from the row, so the three can't disagree.
  const isFixed = Boolean(route.chat ?? route.request);
  return (
    <PaymentSection
      onLayout={onLayout}
      label={t('send.receivingAccount')}
      // Beside an address of 42 characters they would leave no room for it.
      actions={route.chat ? undefined : <RecipientActions {...props} />}
      hint={isFixed ? undefined : t('send.addressHint')}
    >
      {isWalletAddress(recipient) ? (
        <>
          <RecipientRow form={form} onChange={isFixed || isBusy ? undefined : () => onChange('')} />
          {form.lookup.phase === 'failed' && (
            <TextButton label={t('common.retry')} onPress={form.lookAgain} />
          )}
        </>
      ) : (
        <RecipientField
          testID="consumer-transfer-recipient-input"
          value={recipient}
          onChangeText={onChange}
          editable={!isFixed && !isBusy}
          onFocus={() => onFocus(getTop())}
        />
      )}
    </PaymentSection>
  );
}

/** Whose wallet it is, as the page and the last question before the payment name them. */
export function useRecipientName(form: TransferForm): string | undefined {
  // Undefined means that there is no name yet, and the caller chooses the text for that.
  const owner = recipientOwnerOf(form);
  const remarks = useFriendRemarks();
  // Remarks are kept by the id of a user, so other types of owner don't get one. The id of the
  // nested user goes first, and the owner's own id stands in when there is none.
  const remark = owner?.type === 'USER' ? remarks.get(owner.user?.id ?? owner.id) : undefined;
  // What the person calls a friend goes before the public label: with the remark 'Mum' and the
  // label 'Anna', the row says 'Mum'. An empty remark falls through to the label.
  return remark || owner?.label;
}

function RecipientRow({ form, onChange }: { form: TransferForm; onChange?: () => void }) {
  const { t } = useTranslation();
  const { recipient, lookup } = form;
  const owner = recipientOwnerOf(form);
  const name = useRecipientName(form);
  // A name that is known already is shown while the lookup still runs, instead of the loading
  // text. After a failure the name is left out, even if there is one.
  const names = {
    none: '',
    looking: name || t('common.loading'),
    failed: t('send.recipientLookupFailed'),
    found: name || t('send.toAccount'),
  };
  // A new key builds the row anew, for another owner as well as for another address. Capitals
  // don't count, since the address is put in lower case.
  return (
    <PaymentAccountRow
      // The picture of the last owner mustn't flash beside the name of the next.
      key={`${owner?.type} ${owner?.id} ${recipient.toLowerCase()}`}
      testID="consumer-transfer-recipient-account"
      name={names[lookup.phase]}
      error={lookup.phase === 'failed'}
      address={recipient}
      imageUrl={addressOwnerAvatarUrl(owner)}
      onChange={onChange}
    />
  );
}

/** Other ways to a recipient than typing. */
function RecipientActions({ form, isBusy, onOpenContacts, onOpenScanner }: ActionsProps) {
  const { t } = useTranslation();
  const { route, lookup, wallet } = form;
  // Applies to the contacts only: they wait for the lookup and for a session, while the scanner
  // can be opened without either.
  const isUnready = isBusy || lookup.phase === 'looking' || !wallet.session;
  // With a request the contacts button remains, though disabled, and the scanner button isn't
  // drawn.
  return (
    <View style={{ flexDirection: 'row' }}>
      <RecipientButton
        testID="consumer-transfer-contacts"
        icon="contacts"
        label={t('chatx.contacts')}
        disabled={route.request !== undefined || isUnready}
        onPress={onOpenContacts}
      />
      {!route.request && (
        <RecipientButton
          testID="consumer-transfer-scan-recipient"
          icon="scan"
          label={t('send.scanTitle')}
          disabled={isBusy}
          onPress={onOpenScanner}
        />
      )}
    </View>
  );
}
