import { decodeQrContent } from '@tavrin/shared-domain';

import { distributionFault } from './distributionFaults';

/** Whom a scanned code names: by the address of their wallet, or by their public id. */
export function scannedRecipient(text: string): string {
  const code = decodeQrContent(text);
  if (code.kind === 'evm_address') return code.address;
  if (code.kind === 'tavrin' && code.type === 'user_receive') return code.payload.walletAddress;
  if (code.kind === 'tavrin' && code.type === 'add_friend') return code.payload.id;
  throw distributionFault('UNKNOWN_CODE');
}
