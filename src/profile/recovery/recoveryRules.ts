/*
 * The limits of social recovery as pure functions, used by the hook before it asks the server and
 * by the views for their numbers. Faults come back as text keys, and undefined means that there is
 * none.
 */
import { isWalletAddress } from '@tavrin/shared-domain';

import type { TextKey } from '@/i18n';

export const MIN_CONTACTS = 3;
export const MIN_THRESHOLD = 2;
const MAX_THRESHOLD_WITHOUT_CONTACTS = 10;

/**
 * Zero contacts count as "no limit yet" through `||`, so 9 goes to 10 and stays there. With 4
 * contacts, 3 goes to 4 and so does 5.
 */
export const raiseThreshold = (threshold: number, contacts: number) =>
  Math.min(threshold + 1, contacts || MAX_THRESHOLD_WITHOUT_CONTACTS);

export const lowerThreshold = (threshold: number) => Math.max(MIN_THRESHOLD, threshold - 1);

/** Why these settings can't be saved yet. */
export function findSettingsFault(threshold: number, contacts: number): TextKey | undefined {
  if (contacts < MIN_CONTACTS) return 'recovery.minContactsRequired';
  if (threshold < MIN_THRESHOLD) return 'recovery.minThreshold';
  return threshold > contacts ? 'recovery.thresholdExceed' : undefined;
}

/** The first thing that is missing from a new contact; both texts are trimmed. */
export function findContactFault(address: string, nickname: string): TextKey | undefined {
  if (address === '') return 'recovery.inputAddress';
  if (nickname === '') return 'recovery.inputNickname';
  return isWalletAddress(address) ? undefined : 'recovery.invalidAddress';
}

/**
 * A wallet address of 42 characters becomes 8 + 3 + 6 = 17.
 */
export const shortAddress = (address: string) =>
  address.length <= 18 ? address : `${address.slice(0, 8)}...${address.slice(-6)}`;
