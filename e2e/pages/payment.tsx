/*
 * Takes a Token and a recipient from the address, lets an amount be typed, and runs authorization
 * and transfer under one idempotency key. Each attempt adds a line that tells how it ended, so a
 * test can read the outcomes in order. The confirmation sheet is separate: it is opened by its own
 * button with fixed names and sends nothing.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Button, TextInput, View } from 'react-native';

import { random } from '@/platform/random';

import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import { PaymentAccountRow } from '@/payments/public/PaymentAccountRow';
import { PaymentConfirmSheet } from '@/payments/public/PaymentConfirmSheet';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { accepted } from '@/services/api/accepted';
import { getApiErrorCode } from '@/services/api/apiError';
import { transferToken } from '@/services/api/tokens';
import { authStore } from '@/session';
import { AppText } from '@/ui/AppText';

/** Sends a Token as the paying screens do: `/payment?card=0x…&to=0x…`. */
export default function PaymentPage() {
  const { card: tokenAddress, to: toAddress } = useLocalSearchParams<{
    card: string;
    to: string;
  }>();
  // Amount and key change together: every edit draws a new key, while a second press on Pay with
  // the amount untouched repeats the old key and so counts as the same payment.
  const [payment, setPayment] = useState({ amount: '', idempotencyKey: '' });
  const [isConfirming, setConfirming] = useState(false);
  const [outcomes, setOutcomes] = useState<string[]>([]);
  const authorization = useDirectPaymentAuthorization();
  const { amount, idempotencyKey } = payment;

  async function pay() {
    const session = await authStore.prepareFinancialSession();
    if (!session) return 'nobody pays';
    // The proof is asked for with the same key, Token, recipient and amount that the transfer
    // sends below; a difference would leave it describing another payment.
    const proof = await authorization.authorize(session, {
      paymentRequest: {
        kind: 'TRANSFER',
        key: idempotencyKey,
        tokenAddress,
        target: toAddress,
        amount,
      },
    });
    // Three results are told apart: false means the person gave up and nothing is sent, a string
    // goes along as the authorization, and anything else means that the transfer goes out without
    // one.
    if (proof === false) return 'given up';
    const header = typeof proof === 'string' ? proof : undefined;
    await accepted(
      transferToken(
        { tokenAddress, toAddress, amount },
        { idempotencyKey, authorization: header },
        session,
      ),
    );
    return header ? `paid ${amount} with a proof` : `paid ${amount} without a proof`;
  }

  async function payAndTell() {
    // A failure becomes a line as well, with the error code if there is one, so the press never
    // ends in an unhandled rejection.
    const outcome = await pay().catch((error) => getApiErrorCode(error) ?? String(error));
    // Appends to the latest list, so two payments that overlap both keep their line.
    setOutcomes((earlier) => [...earlier, outcome]);
  }

  return (
    <View style={{ gap: 16, paddingVertical: 16 }}>
      <PaymentAccountRow testID="recipient" name="Bob" address={toAddress} onChange={() => {}} />
      <TextInput
        aria-label="Amount"
        value={amount}
        onChangeText={(typed) => setPayment({ amount: typed, idempotencyKey: random.uuid() })}
        style={{ borderWidth: 1, padding: 12 }}
      />
      <Button title="Pay" onPress={payAndTell} />
      <Button title="Look again" onPress={() => setConfirming(true)} />
      {outcomes.map((outcome, index) => (
        <AppText key={index} testID="outcome">
          {outcome}
        </AppText>
      ))}
      <AuthorizationPinModal authorization={authorization} />
      <PaymentConfirmSheet
        visible={isConfirming}
        amount={amount}
        symbol="ESP"
        cardName="Espresso Card"
        merchantName="Corner Cafe"
        balanceAfter="12.50"
        payerName="Alice Moreau"
        sourceAddress={toAddress}
        recipientAddress={toAddress}
        onConfirm={() => setConfirming(false)}
        onCancel={() => setConfirming(false)}
      />
    </View>
  );
}
