export type Random = {
  /** From the system's cryptographic source. */
  bytes(count: number): Uint8Array;
  /** A random UUID (version 4). */
  uuid(): string;
  /** SHA-256 of the text's UTF-8 bytes, in URL-safe Base64 without padding. */
  sha256Base64Url(text: string): Promise<string>;
};
