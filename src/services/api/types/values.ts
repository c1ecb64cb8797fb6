/** Lower-case UUID v4. */
export type UUID = string;
/** "0x" and 40 hexadecimal digits. */
export type Address = string;
/** ISO 8601 time in UTC. */
export type Iso = string;
/** Hundredths as a whole number in text: "1250". */
export type Cents = string;
/** An amount as people read it: "12.50", or "3" for Tokens that move in whole units. */
export type Display = string;

export type CardVisibility = 'ALL' | 'FRIENDS' | 'SELF';
export type PostVisibility = 'PUBLIC' | 'FRIENDS' | 'PRIVATE';

/** The body of every answer of the app server; code 0 means success. */
export type ApiEnvelope<T> = {
  code: number;
  message: string;
  data: T;
  errorCode?: string;
};

export type Page<T> = { items: T[]; total: number };

/** A list read page by page; a missing cursor ends it. */
export type Cursor<T> = { items: T[]; nextCursor?: string };
