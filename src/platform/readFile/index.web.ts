/*
 * Fetches the address and hands over the whole body as bytes.
 */
import type { ReadFile } from './types';

export const readFile: ReadFile = async (uri) =>
  new Uint8Array(await (await fetch(uri)).arrayBuffer());
