import type { PaymentAuthorizationRequest } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';
import { createStore } from '@/store/createStore';

import type { AuthorizeDirectPayment, PaymentAuthorization } from './createPaymentAuthorization';

type PinEntry = {
  phase: 'hidden' | 'asking' | 'checking';
  /** Counts the requests: each of them begins with empty boxes. */
  attempt: number;
  wasWrong: boolean;
};

type Running = {
  key: string;
  isActive?: () => boolean;
  answerPin?: (pin: string | null) => void;
  giveUp: () => void;
  result: Promise<PaymentAuthorization>;
};

type AuthorizeOptions = {
  /** Whether the work that pays still goes on; one function for the whole of it. */
  isActive?: () => boolean;
  paymentRequest?: PaymentAuthorizationRequest;
};

type Dependencies = {
  authorizeDirectPayment: AuthorizeDirectPayment;
  registerLogoutHook: (hook: () => void) => () => void;
  getPromptText: () => string;
};

/** One authorization at a time for one screen, with the PIN entry that it may need. */
export function createScreenAuthorization({
  authorizeDirectPayment,
  registerLogoutHook,
  getPromptText,
}: Dependencies) {
  const pinEntry = createStore<PinEntry>({ phase: 'hidden', attempt: 0, wasWrong: false });
  let isOpen = false;
  let running: Running | undefined;

  function end() {
    running = undefined;
    pinEntry.set({ ...pinEntry.getSnapshot(), phase: 'hidden', wasWrong: false });
  }

  /** The payment gets its `false` at once; whatever is still on its way comes home to nobody. */
  function cancel() {
    const cancelled = running;
    if (!cancelled) return;
    end();
    cancelled.answerPin?.(null);
    cancelled.giveUp();
  }

  /**
   * The same request of the same work shares the running authorization, as after a double tap. Any other
   * takes its place.
   */
  function authorize(
    session: FinancialSession,
    { isActive, paymentRequest }: AuthorizeOptions = {},
  ): Promise<PaymentAuthorization> {
    if (!isOpen || isActive?.() === false) return Promise.resolve(false);
    const key = JSON.stringify([session, paymentRequest]);
    if (running?.key === key && running.isActive === isActive) return running.result;
    cancel();

    const givenUp = Promise.withResolvers<false>();
    const isCancelled = () => running !== mine || isActive?.() === false;
    const requestPin = ({ wasWrong }: { wasWrong: boolean }) =>
      new Promise<string | null>((resolve) => {
        if (isCancelled()) return resolve(null);
        mine.answerPin = resolve;
        const attempt = pinEntry.getSnapshot().attempt + 1;
        pinEntry.set({ phase: 'asking', attempt, wasWrong });
      });
    const mine: Running = {
      key,
      isActive,
      giveUp: () => givenUp.resolve(false),
      result: givenUp.promise,
    };
    running = mine;
    const promptText = getPromptText();
    mine.result = Promise.race([
      givenUp.promise,
      authorizeDirectPayment(session, { promptText, requestPin, isCancelled, paymentRequest }),
    ]).finally(() => {
      if (running === mine) end();
    });
    return mine.result;
  }

  return {
    authorize,
    cancel,
    getSnapshot: pinEntry.getSnapshot,
    subscribe: pinEntry.subscribe,

    submitPin(pin: string) {
      const answer = running?.answerPin;
      if (!running || !answer) return;
      running.answerPin = undefined; // a second submit finds nobody who asks
      pinEntry.set({ ...pinEntry.getSnapshot(), phase: 'checking' });
      answer(pin);
    },

    /** Lets the screen pay until the function that it gives is called. */
    start() {
      isOpen = true;
      const removeHook = registerLogoutHook(cancel);
      return () => {
        isOpen = false;
        removeHook();
        cancel();
      };
    },
  };
}
