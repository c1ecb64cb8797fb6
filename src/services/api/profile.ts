/*
 * Reads and changes the consumer's own profile, gives the id for its QR code and closes the
 * account.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import type { ConsumerProfile } from './types';

/**
 * The base URL is passed on by hand, after the caller options.
 */
export const getConsumerProfile = (caller?: Caller & { baseUrl?: string }) =>
  apiRequest<ConsumerProfile>('/consumer/profile', {
    ...callerOptions(caller),
    baseUrl: caller?.baseUrl,
  });

/**
 * Only the fields given are sent. Id, e-mail and locale are barred by the type, not removed at run
 * time.
 */
export const updateConsumerProfile = (
  changes: Partial<Omit<ConsumerProfile, 'id' | 'email' | 'locale'>>,
  caller?: Caller & { baseUrl?: string },
) =>
  apiRequest<ConsumerProfile>('/consumer/profile', {
    ...callerOptions(caller),
    baseUrl: caller?.baseUrl,
    method: 'PUT',
    body: changes,
  });

export const getConsumerProfileQr = () => apiRequest<{ id: string }>('/consumer/profile/qr');

export const closeConsumerAccount = (password: string, caller?: Caller) =>
  apiRequest<unknown>('/consumer/account/close', {
    ...callerOptions(caller),
    method: 'POST',
    body: { password },
  });
