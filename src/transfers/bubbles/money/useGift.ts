import { useEffect, useState, useSyncExternalStore } from 'react';

import { useAction } from '@/loading/useAction';
import { accepted } from '@/services/api/accepted';
import { askTwice } from '@/services/api/askTwice';
import {
  claimChatGift,
  declineChatGift,
  getChatGift,
  revokeChatGift,
} from '@/services/api/chatMoney';
import { createRuns } from '@/session';

import { createGiftWatch } from './createGiftWatch';
import type { GiftAct } from './giftTexts';

const requests = { claim: claimChatGift, decline: declineChatGift, revoke: revokeChatGift };

/** A gift of a message, and what the viewer may do with it. */
export function useGift(giftId: string, onActionError: () => void) {
  const [watch] = useState(() =>
    createGiftWatch(giftId, { runs: createRuns(), getGift: getChatGift }),
  );
  useEffect(() => watch.start(), [watch]);
  const state = useSyncExternalStore(watch.subscribe, watch.getSnapshot);
  const { isBusy, run } = useAction();

  const act = (name: GiftAct) => {
    const shown = watch.getSnapshot();
    const formerStatus = shown.phase === 'ready' ? shown.gift.status : undefined;
    return run(
      async ({ isWanted }) => {
        let failure: unknown;
        try {
          const send = () => accepted<unknown>(requests[name](giftId));
          await (name === 'claim' ? askTwice(send) : send()); // a claim takes its time to show
          if (name === 'claim') watch.followClaim();
        } catch (error) {
          failure = error;
        }
        if (!(await isWanted())) return;
        const gift = await watch.load();
        // The answer may have got lost after all was done, or the other side was faster.
        const hasMoved = gift && gift.status !== formerStatus;
        if (failure && !hasMoved) throw failure;
      },
      undefined,
      onActionError,
    );
  };
  return { state, isBusy, act };
}
