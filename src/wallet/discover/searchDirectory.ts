import { accepted } from '@/services/api/accepted';
import { itemsOf } from '@/services/api/itemsOf';
import { searchMerchants, searchTokens } from '@/services/api/merchants';

/** Merchants and Tokens whose names go with the text: both, or neither when one can't be had. */
export async function searchDirectory(query: string) {
  if (query === '') return { merchants: [], tokens: [] };
  const [merchants, tokens] = await Promise.all([
    accepted(searchMerchants(query)),
    accepted(searchTokens(query)),
  ]);
  return { merchants: itemsOf(merchants), tokens: itemsOf(tokens) };
}
