import { accepted } from '@/services/api/accepted';
import { isSameAddress } from '@/services/api/isSameAddress';
import { getIssuerAirdropDetail, getMerchantAirdrops } from '@/services/api/merchants';
import type { MerchantAirdrop } from '@/services/api/types';

/** One airdrop by its id, "any" that the issuer runs for the Token, or "none". */
export type WantedAirdrop = { id: string; merchantId: string } | 'any' | 'none';

type Token = { tokenAddress: string; issuerId: string };

/** The airdrop of a Token; null where there is none. Fails for one of another Token or issuer. */
export async function findAirdrop(
  { tokenAddress, issuerId }: Token,
  wanted: WantedAirdrop,
): Promise<MerchantAirdrop | null> {
  if (wanted === 'none') return null;
  const id = wanted === 'any' ? await findId({ tokenAddress, issuerId }) : wanted.id;
  if (!id) return null;
  const merchantId = wanted === 'any' ? issuerId : wanted.merchantId;
  const airdrop = await accepted(getIssuerAirdropDetail(merchantId, id));
  const isOfToken =
    airdrop.id === id &&
    airdrop.merchantId === issuerId &&
    isSameAddress(airdrop.tokenAddress, tokenAddress);
  if (!isOfToken) throw new Error('The airdrop belongs to another Token');
  return airdrop;
}

async function findId({ tokenAddress, issuerId }: Token) {
  const { items } = await accepted(getMerchantAirdrops(issuerId, { tokenAddress }));
  return items.find((airdrop) => isSameAddress(airdrop.tokenAddress, tokenAddress))?.id;
}
