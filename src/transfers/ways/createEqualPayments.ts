import { centsToDisplay } from '@/i18n/amounts';
import type { Address, Cents } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

import type { DirectTransferIntentService } from '../chatIntents/createDirectTransferIntentService';
import type { DirectTransferIntentRecord } from '../chatIntents/directIntentFormat';
import { isUnheardOf as isUnheardOfInChat } from '../chatIntents/doubts';
import type { merchantOrders as MerchantOrders } from '../transfer/payment/merchantOrders';
import type { WalletTransferIntentService } from '../walletIntents/createWalletTransferIntentService';
import { isUnheardOf } from '../walletIntents/doubts';
import type { WalletTransferDraft } from '../walletIntents/normalizeWalletTransferDraft';
import type { WalletTransferIntentRecord } from '../walletIntents/walletIntentFormat';
import { walletTransferScope } from '../walletIntents/walletTransferScope';

type Dependencies = {
  wallet: Pick<WalletTransferIntentService, 'look' | 'reconcile' | 'markSeen'>;
  chat: Pick<DirectTransferIntentService, 'list' | 'markSeen'>;
  merchantOrders: Pick<typeof MerchantOrders, 'findDoubtAbout'>;
  /** Undefined for the address of a merchant, or of nobody known. */
  findPersonAt: (address: Address) => Promise<string | undefined>;
};

/** A payment from a chat. */
export type ChatPayment = { tokenAddress: Address; amountCents: Cents } & (
  { recipientId: string } | { merchantId: string }
);

/** An earlier payment as the person is asked about it. */
type EqualPayment = {
  record: WalletTransferIntentRecord;
  /** They know of it now. One in doubt stays so until somebody has heard what became of it. */
  markSeen: () => Promise<unknown>;
};

/** Gives the person's answer to the question whether to pay all the same. */
export type Ask = (records: WalletTransferIntentRecord[]) => Promise<boolean>;

/**
 * Payments from the wallet and from chats are kept apart, and neither engine knows those of the other.
 * So before money leaves one way, this looks for equal payments that have left the other way, or may
 * have, without anybody having been shown it: those of the same Token and amount to the same receiver.
 */
export function createEqualPayments({ wallet, chat, merchantOrders, findPersonAt }: Dependencies) {
  /** Whose address nobody can tell may be theirs. */
  const mayBelongTo = (address: Address, personId: string) =>
    findPersonAt(address).then(
      (found) => found?.toLowerCase() === personId.toLowerCase(),
      () => true,
    );

  async function findInChats(
    session: FinancialSession,
    draft: WalletTransferDraft,
  ): Promise<EqualPayment[]> {
    const { merchantId, tokenAddress, amountCents, targetAddress } = draft;
    const shown = { idempotencyKey: '', fingerprint: '', draft, stage: 'PREPARED' } as const;
    if (merchantId) {
      const amount = centsToDisplay(amountCents);
      const payment = { merchantId, tokenAddress, amount };
      const doubt = await merchantOrders.findDoubtAbout(session, payment);
      return doubt ? [{ record: shown, markSeen: doubt.markSeen }] : [];
    }
    const isLikeIt = (record: DirectTransferIntentRecord) =>
      isUnheardOfInChat(record) &&
      record.backend === session.environment.baseUrl &&
      record.request.tokenAddress === tokenAddress &&
      record.amountCents === amountCents;
    const alike = (await chat.list(session)).filter(isLikeIt);
    const equal = await keepThose(alike, ({ request }) =>
      mayBelongTo(targetAddress, request.recipientId),
    );
    return equal.map(({ idempotencyKey, stage, terminalStatus }) => ({
      record: { ...shown, idempotencyKey, stage, terminalStatus },
      markSeen: () => chat.markSeen(session, idempotencyKey),
    }));
  }

  /** Those from the wallet that nobody may know of, to a receiver who is meant. */
  async function findInWallet(
    session: FinancialSession,
    { tokenAddress, amountCents }: Pick<WalletTransferDraft, 'tokenAddress' | 'amountCents'>,
    isMeant: (
      record: WalletTransferIntentRecord,
      stored: readonly WalletTransferIntentRecord[],
    ) => Promise<boolean>,
  ): Promise<EqualPayment[]> {
    const scope = walletTransferScope(session);
    const isLikeIt = (record: WalletTransferIntentRecord) =>
      isUnheardOf(record) &&
      record.terminalStatus !== 'FAILED' &&
      record.draft.tokenAddress === tokenAddress.toLowerCase() &&
      record.draft.amountCents === amountCents;
    const stored = await wallet.look(scope);
    const equal = await keepThose(stored.filter(isLikeIt), (record) => isMeant(record, stored));
    return equal.map((record) => ({
      record,
      async markSeen() {
        const { idempotencyKey } = record;
        await wallet.reconcile(scope, idempotencyKey); // only what is known to be accepted can be seen
        await wallet.markSeen(scope, idempotencyKey);
      },
    }));
  }

  /** For a payment from a chat. */
  const findBesideChat = (session: FinancialSession, payment: ChatPayment) =>
    findInWallet(session, payment, async ({ draft: { merchantId, targetAddress } }) =>
      'merchantId' in payment
        ? merchantId === payment.merchantId.toLowerCase()
        : merchantId === undefined && mayBelongTo(targetAddress, payment.recipientId),
    );

  /** For a stored payment from the wallet that is to go on. */
  const findBesideResumed = (
    session: FinancialSession,
    { idempotencyKey, draft }: WalletTransferIntentRecord,
  ) =>
    findInWallet(session, draft, async (record, stored) => {
      if (record.idempotencyKey === idempotencyKey) return false;
      if (draft.merchantId !== undefined && record.draft.merchantId === draft.merchantId)
        return true;
      // It may have got its order, and with it another receiver, since it was shown.
      const resumed = stored.find((one) => one.idempotencyKey === idempotencyKey);
      return receiverOf(record) === receiverOf(resumed ?? { draft });
    });

  /** Whether the person wants to pay although they have paid the same before. */
  async function isWantedBeside(payments: EqualPayment[], ask: Ask): Promise<boolean> {
    if (payments.length === 0) return true;
    if (!(await ask(payments.map(({ record }) => record)))) return false;
    // Not waited for: a slow chat, or a payment that is under way, holds it up.
    for (const { markSeen } of payments) {
      void markSeen().catch(() => {}); // then they are asked once more
    }
    return true;
  }

  return {
    /** To be asked before a new payment leaves the wallet, whatever has been asked about others from it. */
    isWantedBesideChats: async (session: FinancialSession, draft: WalletTransferDraft, ask: Ask) =>
      isWantedBeside(await findInChats(session, draft), ask),

    /** The same before a payment from a chat. */
    isWantedBesideWallet: async (session: FinancialSession, payment: ChatPayment, ask: Ask) =>
      isWantedBeside(await findBesideChat(session, payment), ask),

    /**
     * To be asked before a stored payment from the wallet goes on. The engine asks only before new ones
     * about the others from the wallet, so they are named here, too.
     */
    async isWantedToGoOn(session: FinancialSession, resumed: WalletTransferIntentRecord, ask: Ask) {
      const inChats = await findInChats(session, resumed.draft);
      return isWantedBeside([...inChats, ...(await findBesideResumed(session, resumed))], ask);
    },
  };
}

export type EqualPayments = ReturnType<typeof createEqualPayments>;

const receiverOf = ({ order, draft }: Pick<WalletTransferIntentRecord, 'order' | 'draft'>) =>
  order?.targetAddress ?? draft.targetAddress;

async function keepThose<T>(items: T[], isMeant: (item: T) => Promise<boolean>): Promise<T[]> {
  const answers = await Promise.all(items.map(isMeant));
  return items.filter((_, index) => answers[index]);
}
