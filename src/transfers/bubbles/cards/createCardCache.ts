import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus } from '@/services/api/apiError';
import { pathSegment } from '@/services/api/pathSegment';
import type { ApiEnvelope } from '@/services/api/types';
import { createSignal } from '@/store/createSignal';

export type CardCache<Card> = ReturnType<typeof createCardCache<Card>>;

/** Nobody there, or no such id at all. Any other failure may pass. */
const MEANS_GONE = [400, 404, 410, 414, 422];

/** No id is nearly as long. Servers don't read an address to its end, and then say anything or nothing. */
const LONGEST_ID = 200;

/** A message can carry any text as an id, also one that stands in no address. */
function canBeAskedFor(id: string) {
  try {
    return id.length <= LONGEST_ID && pathSegment(id) !== '';
  } catch {
    return false;
  }
}

/** What the server says about the cards of messages, asked once for as long as the account stays. */
export function createCardCache<Card>(
  ask: (id: string) => Promise<ApiEnvelope<Card | null>>,
  /** Calls back whenever somebody else may be signed in. */
  onAccountChange: (forget: () => void) => void,
) {
  const changes = createSignal();
  let cards = new Map<string, Card | 'gone'>();

  onAccountChange(() => {
    cards = new Map();
    changes.notify();
  });

  const getKnown = (id: string) => (canBeAskedFor(id) ? cards.get(id) : 'gone');

  async function askNow(id: string): Promise<Card | 'gone'> {
    try {
      return (await accepted(ask(id))) ?? 'gone';
    } catch (error) {
      if (MEANS_GONE.includes(getApiErrorStatus(error) ?? 0)) return 'gone';
      throw error;
    }
  }

  return {
    subscribe: changes.subscribe,
    /** Undefined until there is an answer. */
    getKnown,

    async load(id: string): Promise<Card | 'gone'> {
      const known = getKnown(id);
      if (known !== undefined) return known;
      // An answer that the former account asked for goes where nobody looks any more.
      const asked = cards;
      const card = await askNow(id);
      asked.set(id, card);
      changes.notify();
      return card;
    },
  };
}
