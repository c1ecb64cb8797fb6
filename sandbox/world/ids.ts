import { createHash, randomBytes } from 'node:crypto';

export const digest = (text: string) => createHash('sha256').update(text).digest('hex');

const asUuid = (hex: string) =>
  `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-a${hex.slice(17, 20)}-${hex.slice(20, 32)}`;

// Seed records are called by name, so that every start and every reset gives them the same ids.
export const idOf = (name: string) => asUuid(digest(name));
export const addressOf = (name: string) => `0x${digest(`address:${name}`).slice(0, 40)}`;

let repeatable: { made: number } | undefined;

/** What is made during this work gets the same ids every time. */
export function withRepeatableIds(work: () => void) {
  repeatable = { made: 0 };
  try {
    work();
  } finally {
    repeatable = undefined;
  }
}

const fresh = () =>
  repeatable ? digest(`made ${(repeatable.made += 1)}`) : randomBytes(32).toString('hex');

export const newId = () => asUuid(fresh());
export const newAddress = () => `0x${fresh().slice(0, 40)}`;
export const newTxHash = () => `0x${fresh()}`;
export const newSecret = () => Buffer.from(fresh(), 'hex').toString('base64url').slice(0, 32);

export const isUuid = (text: string) => /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/.test(text);
export const isSameAddress = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();
