import { createSignal } from '@/store/createSignal';

export type CardCache<Card> = ReturnType<typeof createCardCache<Card>>;

/** What the server says about the cards of messages, asked once for as long as the account stays. */
export function createCardCache<Card>(
  ask: (id: string) => Promise<Card>,
  /** Calls back whenever somebody else may be signed in. */
  onAccountChange: (forget: () => void) => void,
) {
  const changes = createSignal();
  let cards = new Map<string, Card>();

  onAccountChange(() => {
    cards = new Map();
    changes.notify();
  });

  return {
    subscribe: changes.subscribe,
    getKnown: (id: string) => cards.get(id),

    async load(id: string): Promise<Card> {
      const known = cards.get(id);
      if (known !== undefined) return known;
      // An answer that the former account asked for goes where nobody looks any more.
      const asked = cards;
      const card = await ask(id);
      asked.set(id, card);
      changes.notify();
      return card;
    },
  };
}
