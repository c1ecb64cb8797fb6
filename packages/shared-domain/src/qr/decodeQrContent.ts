/*
 * Sorts a scanned text into a wallet address, a token-transfer link, an app code or invalid. The
 * text is trimmed and its length bounded before the forms are tried in turn, and JSON is parsed
 * only when the text is neither an address nor an ethereum: link. An app code then needs a known
 * type and fields that pass the check for that type.
 */
import { decodeErc681, type Erc681TransferQr } from './decodeErc681';
import {
  type AppQrPayload,
  isAppQrType,
  isValidTavrinPayload,
  isWalletAddress,
  TAVRIN_QR_PROTOCOL,
  TAVRIN_QR_PROTOCOL_VERSION,
} from './payloads';

export type EvmAddressQr = { kind: 'evm_address'; address: string };

/**
 * The condition spreads over the union, so each type stays paired with its own payload and
 * narrowing on `type` narrows `payload`.
 */
type TavrinQr<Payload extends AppQrPayload> = Payload extends AppQrPayload
  ? { kind: 'tavrin'; type: Payload['type']; payload: Payload; legacy: boolean }
  : never;

export type QrDecodeResult =
  | { kind: 'invalid' }
  | EvmAddressQr
  | Erc681TransferQr
  /** `legacy`: written before codes carried their protocol's name. */
  | TavrinQr<AppQrPayload>;

const MAX_LENGTH = 8192;
const invalid: QrDecodeResult = Object.freeze({ kind: 'invalid' });

function parseObject(text: string): Record<string, unknown> | undefined {
  try {
    const value: unknown = JSON.parse(text);
    const isObject = typeof value === 'object' && value !== null && !Array.isArray(value);
    return isObject ? (value as Record<string, unknown>) : undefined;
  } catch {
    return undefined; // most scanned texts are no JSON at all
  }
}

/** Says what a scanned text is, for any text that a camera may bring. */
export function decodeQrContent(scanned: string): QrDecodeResult {
  const text = scanned.trim();
  if (text === '' || text.length > MAX_LENGTH) return invalid;
  if (isWalletAddress(text)) return { kind: 'evm_address', address: text };
  // A link that fails ends here as invalid and is not tried as JSON.
  if (/^ethereum:/i.test(text)) return decodeErc681(text) ?? invalid;

  const payload = parseObject(text);
  if (!payload) return invalid;
  // Both marks must be absent for a legacy code. With just one present, the comparison below fails
  // on the other.
  const legacy = !('protocol' in payload) && !('protocolVersion' in payload);
  if (
    !legacy &&
    (payload.protocol !== TAVRIN_QR_PROTOCOL ||
      payload.protocolVersion !== TAVRIN_QR_PROTOCOL_VERSION)
  ) {
    return invalid;
  }
  const { type } = payload;
  if (!isAppQrType(type) || !isValidTavrinPayload(payload, type)) return invalid;
  return { kind: 'tavrin', type, payload, legacy } as unknown as QrDecodeResult;
}
