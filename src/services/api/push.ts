import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import type { Address } from './types';

export type PushRegistration = {
  fcmToken: string;
  platform: 'android';
  appBundle: string;
  locale: string;
  ticketNotices: true;
};

export const registerPushDevice = (registration: PushRegistration, caller?: Caller) =>
  apiRequest<unknown>('/push/register', {
    ...callerOptions(caller),
    method: 'POST',
    body: registration,
  });

export const unregisterPushDevice = (fcmToken: string, caller?: Caller) =>
  apiRequest<unknown>('/push/register', {
    ...callerOptions(caller),
    method: 'DELETE',
    body: { fcmToken },
  });

/** Also what was told about this flyer counts as read then. */
export const markFlyerRead = (tokenAddress: Address) =>
  apiRequest<unknown>('/push/flyer/read', { method: 'POST', body: { tokenAddress } });

/** What came up to this mark counts as seen. The first page of the items brings the mark. */
export const markDropboxRead = (through: string, caller?: Caller) =>
  apiRequest<unknown>('/push/dropbox/read', {
    ...callerOptions(caller),
    method: 'POST',
    body: { through },
  });
