/*
 * Adds the protocol marks to a payload and serialises it. They come after the payload's fields, so
 * they win over fields of the same names.
 */
import { type AppQrPayload, TAVRIN_QR_PROTOCOL, TAVRIN_QR_PROTOCOL_VERSION } from './payloads';

export function markTavrinQr<Payload extends AppQrPayload>(payload: Payload) {
  return {
    ...payload,
    protocol: TAVRIN_QR_PROTOCOL,
    protocolVersion: TAVRIN_QR_PROTOCOL_VERSION,
  };
}

/** The text inside an app QR code. */
export const stringifyTavrinQr = (payload: AppQrPayload): string =>
  JSON.stringify(markTavrinQr(payload));
