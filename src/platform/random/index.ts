import { CryptoDigestAlgorithm, digest, getRandomBytes, randomUUID } from 'expo-crypto';

const toBase64Url = (bytes: Uint8Array) =>
  btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');

const toHex = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

const sha256 = async (text: string) =>
  new Uint8Array(await digest(CryptoDigestAlgorithm.SHA256, new TextEncoder().encode(text)));

/** A UUID of version 4, from the phone's cryptographic source. */
export const randomUuid = (): string => randomUUID();

/** Random bytes as URL-safe Base64 without padding; 32 bytes give 43 characters. */
export const randomBase64Url = (byteCount: number): string =>
  toBase64Url(getRandomBytes(byteCount));

export const sha256Hex = async (text: string) => toHex(await sha256(text));
export const sha256Base64Url = async (text: string) => toBase64Url(await sha256(text));
