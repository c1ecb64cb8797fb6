import type { RouteParameters } from '@/platform/routes';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { ConsumerAssetDetail } from '@/services/api/types';
import type { FinancialSession } from '@/session';

import type { WantedAirdrop } from './airdrop/findAirdrop';

/** What the page was opened with. */
export type OpenedToken = {
  address: string;
  /** The one that somebody pressed on the way here, or else any that the issuer runs. */
  airdrop: WantedAirdrop;
  /** Opened for one person's wallet only: nobody else may see the Token through it. */
  personalTarget?: PersonalTarget;
};

type PersonalTarget = {
  source: string;
  userId?: string;
  walletAddress?: string;
  revision?: string;
};

export type OpeningParameters = { [Name in keyof RouteParameters<'/card-detail'>]?: string };

export function readOpenedToken(parameters: OpeningParameters): OpenedToken {
  const { address = '', source } = parameters;
  if (source === undefined) return { address, airdrop: wantedAirdrop(parameters) };
  const {
    expectedUserId: userId,
    expectedWallet: walletAddress,
    expectedRevision: revision,
  } = parameters;
  return {
    address,
    airdrop: 'none',
    personalTarget: { source, userId, walletAddress, revision },
  };
}

function wantedAirdrop({ merchantId, airdropTaskId: id }: OpeningParameters): WantedAirdrop {
  if (!id) return 'any';
  return merchantId ? { id, merchantId } : 'none';
}

/** Whether somebody came for one airdrop, rather than for the Token. */
export const isAirdropMeant = ({ airdrop }: OpenedToken) => typeof airdrop === 'object';

const TOKEN_ADDRESS = /^0x[0-9a-f]{40}$/i;

/** Any number will do: it moves with each renewed token, while person and wallet stay the same. */
const REVISION = /^(0|[1-9]\d*)$/;

/** Whether a personal target was made for the person and the wallet of this session. */
export const isMeantFor = (
  { address, personalTarget: target }: OpenedToken,
  session: Pick<FinancialSession, 'userId' | 'walletAddress'> | null,
): boolean =>
  session !== null &&
  target?.source === 'personal' &&
  TOKEN_ADDRESS.test(address) &&
  target.userId === session.userId &&
  isSameAddress(target.walletAddress, session.walletAddress) &&
  REVISION.test(target.revision ?? '');

/** Whether the server has answered with the Token that was asked for. */
export const isTheOpened = (
  { address, personalTarget }: OpenedToken,
  { contractAddress, source }: ConsumerAssetDetail,
): boolean =>
  isSameAddress(contractAddress, address) &&
  (!personalTarget || (source.type === 'PERSONAL' && source.contextId === 'personal'));
