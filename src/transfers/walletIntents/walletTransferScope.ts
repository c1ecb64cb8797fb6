import type { ServerEnvironmentSnapshot } from '@/environment';
import type { FinancialSession } from '@/session/types';

import { copyOf } from '../intents/copyOf';
import type { Payer } from '../intents/openIntentBook';
import { check, checkAddress, checkBaseUrl, checkIdentifier } from './checks';

/** The account and the server for which a call of the engine works. */
export type WalletTransferScope = {
  readonly session: FinancialSession;
  readonly environment: ServerEnvironmentSnapshot;
};

/** As much of it as names the account whose payments are stored. */
export type PayerScope = {
  session: Payer;
  environment: Pick<ServerEnvironmentSnapshot, 'baseUrl'>;
};

export const walletTransferScope = (session: FinancialSession): WalletTransferScope => ({
  session,
  environment: session.environment,
});

/** The scope as it is now, whatever the caller does with its own afterwards. */
export function captured(scope: WalletTransferScope): WalletTransferScope {
  const copy = copyOf(scope);
  const { session, environment } = copy;
  checkIdentifier(session.userId);
  checkAddress(session.walletAddress);
  checkBaseUrl(environment.baseUrl);
  const isCount = (value: number) => Number.isSafeInteger(value) && value >= 0;
  check(
    Boolean(session.token) && isCount(session.revision) && isCount(environment.revision),
    'INVALID_SCOPE',
  );
  return copy;
}

/** Whose payments a store holds, in the one way to write it. */
export const ownerOf = ({ session, environment }: PayerScope) => ({
  baseUrl: checkBaseUrl(environment.baseUrl),
  userId: session.userId.toLowerCase(),
  walletAddress: session.walletAddress.toLowerCase(),
});
