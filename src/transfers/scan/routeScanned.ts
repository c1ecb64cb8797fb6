import { decodeQrContent, type PaymentSessionQrPayload } from '@tavrin/shared-domain';

import { getServerEnvironmentSnapshot, isCurrentServerEnvironment } from '@/environment';
import { parsePrintedClaimLink, parseWelcomeGiftLink } from '@/environment/claimLinks';
import type { TextKey } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { failureKey } from '@/services/api/apiError';
import { resolveConsumerQr } from '@/services/api/transactions';
import { authStore } from '@/session';

import { openMerchantPayment, openTransferRequest } from '../form/openScannedPayment';
import { findCollector } from './findCollector';

/** Why no page opens for a code. */
export type ScanFault = { title: TextKey; message: TextKey };

const refused = (message: TextKey): ScanFault => ({ title: 'scan.invalidQR', message });

const unknownCode = refused('scan.invalidQRFormat');
const tryLater: ScanFault = { title: 'common.hint', message: 'common.pleaseTryLater' };

/** A code that the server couldn't look up just now may be a good one. */
export function scanFaultOf(error: unknown): ScanFault {
  const message = failureKey(error, unknownCode.message);
  return message === unknownCode.message ? unknownCode : { title: 'common.hint', message };
}

/**
 * Opens the page that a scanned text asks for, or says why there is none. Some codes take a question to
 * the server first: its answer opens nothing over another page.
 */
export async function routeScanned(
  text: string,
  isActive: () => boolean,
): Promise<ScanFault | void> {
  const claim = parsePrintedClaimLink(text);
  if (claim) return openRoute('/public-claim', claim);
  const gift = parseWelcomeGiftLink(text);
  if (gift) return openRoute('/g/[merchantId]', gift);

  const code = decodeQrContent(text);
  if (code.kind === 'invalid') return unknownCode;
  if (code.kind === 'evm_address') return openRoute('/transfer', { recipient: code.address });
  if (code.kind === 'erc681') return openTransferRequest(code);

  const { payload } = code;
  switch (payload.type) {
    case 'tavrin_public_claim':
      return openRoute('/public-claim', { campaignId: payload.campaignId });
    case 'tavrin_web_login':
      return openRoute('/web-login-confirm', secretsOf(payload));
    case 'tavrin_merchant_action':
      return openRoute('/account-action-confirm', secretsOf(payload));
    case 'tavrin_payment_session':
      return collect(payload, isActive);
    case 'add_friend':
      return openRoute('/friend-add', { userId: payload.id });
    case 'merchant_receive':
      return openMerchantPayment(payload);
    case 'user_receive':
      return openRoute('/transfer', { recipient: payload.walletAddress });
    case 'TAVRIN_USER':
      return payPerson(payload.id, isActive);
    case 'token_payment_receive':
      return refused('scan.expiredCardQR');
  }
}

type Session = { sessionId: string; scanSecret: string };
const secretsOf = ({ sessionId, scanSecret }: Session) => ({ sessionId, scanSecret });

/** The customer's payment code: whoever scans it collects for a merchant. */
async function collect(code: PaymentSessionQrPayload, isActive: () => boolean) {
  const environment = getServerEnvironmentSnapshot();
  const owner = await authStore.getAccountOwner();
  if (!owner) return tryLater;
  const collector = findCollector(
    await authStore.getActiveContext(),
    await authStore.getAuthContexts(),
  );
  const isSameOwner = await authStore.isCurrentAccountOwner(owner);
  // Of another account's wallets nothing is said, not even that there is none.
  if (!isSameOwner || !isCurrentServerEnvironment(environment)) return tryLater;
  if (!collector) return refused('scan.merchantOnlyQR');
  if (!isActive()) return;
  openRoute('/payment-scan-confirm', { ...secretsOf(code), contextId: collector.contextId });
}

async function payPerson(publicId: string, isActive: () => boolean) {
  const person = await accepted(resolveConsumerQr(publicId));
  if (!person?.walletAddress) return unknownCode;
  if (isActive()) openRoute('/transfer', { recipient: person.walletAddress });
}
