/*
 * Lists the items of the dropbox and claims one of them, with the longer chain timeout for the
 * claim.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withFormQuery } from './query';
import type { DropboxItem, Page } from './types';

/**
 * A page or page size of 0 counts as not given, and without a filter the path stays plain
 * /dropbox.
 */
export const getDropboxItems = (
  filter: { status?: DropboxItem['claimStatus']; page?: number; pageSize?: number } = {},
) =>
  apiRequest<Page<DropboxItem> & { readThrough?: string }>(
    withFormQuery('/dropbox', {
      status: filter.status,
      page: filter.page || undefined,
      pageSize: filter.pageSize || undefined,
    }),
  );

/** Code 0: claimed. Code 202: accepted, and still on its way. */
export const claimDropboxItem = async (itemId: string, caller?: Caller) =>
  apiRequest<unknown>(`/dropbox/${pathSegment(itemId)}/claim`, {
    ...callerOptions(caller),
    method: 'POST',
    timeout: CHAIN_TIMEOUT_MS,
  });
