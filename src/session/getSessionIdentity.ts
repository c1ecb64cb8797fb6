/*
 * Tells from the session's stored records whether somebody acts as a consumer or as merchant
 * staff. The active context decides first; failing that, the stored role picks between the
 * merchant identity and the DID. Nothing is written, and null means that the records name nobody.
 */
import type { AuthContext, AuthUser } from '@/services/api/types';

import type { SessionRecords } from './storage';
import type { MerchantIdentity, SessionIdentity } from './types';
import { isMerchantContext } from './walletContexts';

/**
 * 'merchant:42' gives '42', which stands in for a staffId that the context doesn't carry.
 */
const MERCHANT_CONTEXT_ID = /^merchant:(.*)$/s;

function merchantIdentityFromContext(
  context: AuthContext,
  user: AuthUser | null,
): MerchantIdentity {
  return {
    email: user?.email ?? '',
    merchantId: context.merchantId ?? '',
    staffId: context.staffId ?? MERCHANT_CONTEXT_ID.exec(context.contextId)?.[1] ?? '',
    staffRole: context.staffRole ?? (context.type === 'MERCHANT_MASTER' ? 'MASTER' : 'STAFF'),
    subWalletId: context.subWalletId,
  };
}

/** As whom the active wallet acts. Without one, what older versions of the app stored decides. */
export async function getSessionIdentity(records: SessionRecords): Promise<SessionIdentity | null> {
  const context = await records.getActiveContext();
  if (context && isMerchantContext(context)) {
    const user = await records.getAuthUser();
    return { loginType: 'staff-email', ...merchantIdentityFromContext(context, user) };
  }
  if (context) return { loginType: 'consumer', did: context.walletAddress };

  if ((await records.getStoredRole()) === 'merchant') {
    const identity = await records.getMerchantIdentity();
    // A merchant role without an identity ends in null and doesn't fall back to the DID.
    return identity && { loginType: 'staff-email', ...identity };
  }
  const did = await records.getUserDid();
  return did ? { loginType: 'consumer', did } : null;
}
