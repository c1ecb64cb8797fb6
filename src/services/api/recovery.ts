/*
 * Reads and edits the contacts for account recovery and their threshold. Each change is typed to
 * answer the whole configuration, which can replace the one held before.
 */
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import type { Address, RecoveryConfig } from './types';

export const getRecoveryConfig = () => apiRequest<RecoveryConfig>('/recovery/config');

/**
 * Sends contacts and threshold together, without checking here that the threshold fits the number
 * of contacts.
 */
export const setupRecovery = (
  contacts: { address: Address; nickname: string }[],
  threshold: number,
) =>
  apiRequest<RecoveryConfig>('/recovery/setup', { method: 'POST', body: { contacts, threshold } });

export const addRecoveryContact = (address: Address, nickname: string) =>
  apiRequest<RecoveryConfig>('/recovery/contacts', { method: 'POST', body: { address, nickname } });

export const removeRecoveryContact = async (address: Address) =>
  apiRequest<RecoveryConfig>(`/recovery/contacts/${pathSegment(address)}`, { method: 'DELETE' });
