/*
 * Lets the payer type, paste or scan who is paid, and shows whose address it is once it is
 * complete. The form owns the text; whether it is a wallet address decides between the entry field
 * and the payee's row, and emptying it leads back to the field. An address that turns out to be a
 * user's, or that is scanned without a merchant's code, opens a dialog. A scanned merchant code is
 * handed to openMerchantPayment and not filled in here.
 */
import { decodeQrContent, isWalletAddress } from '@tavrin/shared-domain';
import { type SetStateAction, useState } from 'react';

import { useTranslation } from '@/i18n';
import { PaymentAccountRow } from '@/payments/public/PaymentAccountRow';
import { clipboard } from '@/platform/clipboard';
import { RetryLine } from '@/ui/RetryLine';

import { openMerchantPayment } from '../form/openScannedPayment';
import { PaymentSection } from '../form/PaymentPage';
import { RecipientButton, RecipientField } from '../form/RecipientField';
import { shortAddress } from '../form/recipientRules';
import { ScannerWindow } from '../form/ScannerPage';
import type { ShowFault } from '../form/useFeedback';
import type { Payee } from './usePayee';
import { UserAddressDialog } from './UserAddressDialog';

type Props = {
  recipient: string;
  payee: Payee;
  onChange: (recipient: SetStateAction<string>) => void;
  showFault: ShowFault;
  isBusy: boolean;
  autoFocus: boolean;
};

/** Who is paid: a field for the address, and once that is complete, whose it is. */
export function PayeeSection({ recipient, payee, onChange, ...props }: Props) {
  const { t } = useTranslation();
  // Set from two sides, by the lookup of a complete address and by the scanner; null keeps the
  // dialog closed.
  const [userAddress, setUserAddress] = useState<string | null>(null);
  const address = recipient.trim();

  const foundUser = payee.phase === 'user' ? address : null;
  // The user for whom the lookup last opened the dialog. Without it, closing the dialog would not
  // last, since payee.phase is still 'user' on the next render.
  const [shownUser, setShownUser] = useState<string | null>(null);
  // React allows setting state while rendering if a condition ends it: after this both values are
  // equal, so the block runs once for each change. When the address stops being a known user's,
  // foundUser becomes null and the dialog closes, too.
  if (foundUser !== shownUser) {
    setShownUser(foundUser);
    setUserAddress(foundUser);
  }

  return (
    <PaymentSection label={t('send.receivingAccount')} hint={t('send.addressHint')}>
      {isWalletAddress(address) ? (
        <PayeeRow
          address={address}
          payee={payee}
          onChange={props.isBusy ? undefined : () => onChange('')}
        />
      ) : (
        <AddressEntry
          {...props}
          recipient={recipient}
          onChange={onChange}
          onUserScanned={setUserAddress}
        />
      )}
      <UserAddressDialog address={userAddress} onClose={() => setUserAddress(null)} />
    </PaymentSection>
  );
}

/**
 * The row gets no onChange while a payment is under way, so the address can't be emptied then.
 */
type RowProps = { address: string; payee: Payee; onChange?: () => void };

function PayeeRow({ address, payee, onChange }: RowProps) {
  const { t } = useTranslation();
  const { merchant, phase, lookAgain } = payee;
  const { merchantName, walletLabel = '', walletType, logoUrl } = merchant ?? {};
  // An empty merchant name falls back to the shortened address as well, which ?? would not do.
  const name = merchantName || shortAddress(address, 10, 6);
  // Before the merchant is known this yields the master wallet's text, but it stays unseen: the
  // subtitle needs a walletLabel, which is empty until then.
  const wallet = t(walletType === 'STAFF' ? 'wallet.staffWallet' : 'wallet.masterWallet');
  return (
    <>
      <PaymentAccountRow
        testID="consumer-send-confirm-recipient-account"
        name={name}
        subtitle={walletLabel && walletLabel !== name ? `${wallet} · ${walletLabel}` : undefined}
        imageUrl={logoUrl}
        address={address}
        onChange={onChange}
      />
      {phase === 'failed' && (
        <RetryLine message={t('send.recipientLookupFailed')} onRetry={lookAgain} />
      )}
    </>
  );
}

type EntryProps = Omit<Props, 'payee'> & { onUserScanned: (address: string) => void };

function AddressEntry({
  recipient,
  onChange,
  onUserScanned,
  showFault,
  isBusy,
  autoFocus,
}: EntryProps) {
  const { t } = useTranslation();
  const [isScanning, setScanning] = useState(false);

  async function paste() {
    // A person who doesn't let the app read the clipboard has pasted nothing.
    const text = (await clipboard.readText().catch(() => '')).trim();
    if (isWalletAddress(text)) {
      // Reading the clipboard takes time, so the text replaces only what stood in the field at the
      // press. If the field was empty then and holds '0x1' by now, '0x1' stays.
      onChange((present) => (present === recipient ? text : present));
    } else if (text !== '') {
      // An empty clipboard gets no message; only text that isn't an address does.
      showFault('scan.payFailed', t('send.invalidAddress'));
    }
  }

  function takeScanned(text: string) {
    // The scanner closes whatever was read, before a dialog, another route or a fault follows.
    setScanning(false);
    const code = decodeQrContent(text);
    // A bare address doesn't say that it is a merchant's, so it goes to the dialog like a user's
    // code. A pasted one goes into the field and is looked up.
    if (code.kind === 'evm_address') return onUserScanned(code.address);
    if (code.kind === 'tavrin' && code.type === 'merchant_receive') {
      return openMerchantPayment(code.payload);
    }
    if (code.kind === 'tavrin' && code.type === 'user_receive') {
      return onUserScanned(code.payload.walletAddress);
    }
    // Reached by unreadable content and by codes of the app that are of any other type.
    showFault('scan.invalidQRFormat', t('send.invalidAddress'));
  }

  return (
    <>
      <RecipientField
        testID="consumer-send-confirm-recipient-input"
        value={recipient}
        onChangeText={onChange}
        editable={!isBusy}
        autoFocus={autoFocus}
        buttons={
          <>
            <RecipientButton
              testID="consumer-send-confirm-paste-recipient"
              icon="paste"
              label={t('common.paste')}
              disabled={isBusy}
              onPress={paste}
            />
            <RecipientButton
              testID="consumer-send-confirm-scan-recipient"
              icon="scan"
              label={t('merchantDistribution.scan')}
              disabled={isBusy}
              onPress={() => setScanning(true)}
            />
          </>
        }
      />
      <ScannerWindow
        visible={isScanning}
        onClose={() => setScanning(false)}
        onScanned={takeScanned}
      />
    </>
  );
}
