import { createHash, randomBytes, randomUUID } from 'node:crypto';

export const digest = (text: string) => createHash('sha256').update(text).digest('hex');

const asUuid = (hex: string) =>
  `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-a${hex.slice(17, 20)}-${hex.slice(20, 32)}`;

// Seed records are called by name, so that every start and every reset gives them the same ids.
export const idOf = (name: string) => asUuid(digest(name));
export const addressOf = (name: string) => `0x${digest(`address:${name}`).slice(0, 40)}`;
export const txHashOf = (name: string) => `0x${digest(`transaction:${name}`)}`;

export const newId = () => randomUUID();
export const newAddress = () => `0x${randomBytes(20).toString('hex')}`;
export const newTxHash = () => `0x${randomBytes(32).toString('hex')}`;
export const newSecret = () => randomBytes(24).toString('base64url');

export const isSameAddress = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();
