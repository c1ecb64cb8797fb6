/*
 * Maps the kind of an entity to its label and icon and to the address of its page. The two differ
 * for an unknown kind: it looks like a Token but has no address.
 */
import type { TextKey } from '@/i18n';
import { routeAddress } from '@/platform/routes';
import type { AppIconName } from '@/ui/AppIcon';

import type { LedgerEntity } from '../records/postEntity';

type Look = { label: TextKey; icon: AppIconName };

const tokenLook: Look = { label: 'ledger.entityKindToken', icon: 'card' };
const looks = new Map<string, Look>([
  ['MERCHANT', { label: 'ledger.entityKindMerchant', icon: 'shop' }],
  ['TOKEN', tokenLook],
  ['PROFILE', { label: 'ledger.entityKindProfile', icon: 'profile' }],
]);

export const entityLook = (kind: string) => looks.get(kind) ?? tokenLook;

/** The address of the entity's page; nothing for a kind that this version doesn't know. */
export function deepLinkPath({ kind, id }: Pick<LedgerEntity, 'kind' | 'id'>): string | undefined {
  // The same `id` travels under another parameter name on each route: `id`, `address` or `userId`.
  if (kind === 'MERCHANT') return routeAddress('/merchant-detail', { id });
  if (kind === 'TOKEN') return routeAddress('/card-detail', { address: id });
  if (kind === 'PROFILE') return routeAddress('/ledger-profile', { userId: id });
  return undefined;
}
