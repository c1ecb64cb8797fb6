/** A point on the curve P-256, as a JSON Web Key writes it. */
export type PublicPoint = { x: string; y: string };

/**
 * The key that pays: it never leaves the device, and signs only for a finger or face that the device
 * knows. A device id names a pair of keys. Errors carry what the device says to people, or no words.
 */
export type PaymentKey = {
  /** False as well for a pair that the device has ended because its fingers or faces have changed. */
  hasKeyPair(deviceId: string): Promise<boolean>;
  /**
   * The public half of the pair. Several accounts of one device enrol the same pair, so it is made
   * anew only where there is none that works.
   */
  generateKeyPair(deviceId: string): Promise<PublicPoint>;
  /**
   * Asks for the finger or face, then signs the bytes that the payload stands for (ES256). The
   * signature is r and s in URL-safe Base64.
   */
  sign(deviceId: string, promptText: string, payloadBase64Url: string): Promise<string>;
};
