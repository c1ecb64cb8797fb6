import type { TextKey, Translate } from '@/i18n';
import { routeAddress } from '@/platform/routes';
import type { LedgerGroupActivity, LedgerTrace } from '@/services/api/types';
import type { AppIconName } from '@/ui/AppIcon';

type Presentation = {
  label: TextKey;
  icon: AppIconName;
  /** Says the same with the name of a merchant. */
  phrase?: TextKey;
  merchantOf?: (trace: LedgerTrace) => string | null | undefined;
};

const issuerOf = ({ token }: LedgerTrace) => token?.issuer?.name;

const presentations = new Map<string, Presentation>([
  ['TRANSFER_RECEIVED', { label: 'ledger.traceReceived', icon: 'arrow-received' }],
  [
    'AIRDROP_CLAIM',
    {
      label: 'ledger.traceAirdropClaim',
      icon: 'gift',
      phrase: 'ledger.traceAirdropFrom',
      merchantOf: issuerOf,
    },
  ],
  [
    'ISSUER_DISTRIBUTION',
    {
      label: 'ledger.traceIssuerDistribution',
      icon: 'card',
      phrase: 'ledger.traceIssuedBy',
      merchantOf: issuerOf,
    },
  ],
  ['TRANSFER_SENT', { label: 'ledger.traceSent', icon: 'arrow-sent' }],
  ['BALANCE_BONUS', { label: 'ledger.traceBonus', icon: 'gift' }],
  [
    'CONSUME',
    {
      label: 'ledger.traceConsumed',
      icon: 'shop',
      phrase: 'ledger.traceConsumedAt',
      merchantOf: ({ counterparty, merchant }) =>
        counterparty?.kind === 'merchant' ? counterparty.name : merchant?.name,
    },
  ],
]);

type Type = string | null | undefined;

export const tracePresentation = (type: Type) => presentations.get(type ?? '');

/** The words for a kind of trace; nothing for a kind that this version doesn't know. */
export const ledgerTraceActionLabel = (type: Type) => tracePresentation(type)?.label;

/** "Used a Token at Corner Cafe", as far as the names are known. */
export function traceAction(
  t: Translate,
  { label, phrase, merchantOf }: Presentation,
  trace: LedgerTrace,
): string {
  const merchant = merchantOf?.(trace);
  return phrase && merchant ? t(phrase, { merchant }) : t(label);
}

/** The page of the trace's Token, with the airdrop that it came from; null where there is none. */
export function ledgerTraceDestination(trace: LedgerTrace, assetOnly = false): string | null {
  const { token, airdrop, type } = trace;
  if (!token?.linkable || !token.issuer || !token.address) return null;
  const isAirdrop = type === 'AIRDROP_CLAIM' || type === 'ISSUER_DISTRIBUTION';
  const fromAirdrop = !assetOnly && isAirdrop && airdrop?.taskId;
  return routeAddress('/card-detail', {
    address: token.address,
    ...(fromAirdrop && { merchantId: token.issuer.id, airdropTaskId: airdrop.taskId }),
  });
}

const timeOf = ({ createdAt }: LedgerGroupActivity) => Date.parse(createdAt ?? '') || 0;

/** Of two at the same time the first one counts. */
export const latestActivity = (activities: readonly LedgerGroupActivity[]) =>
  activities
    .filter((activity) => !!activity)
    .reduce<LedgerGroupActivity | undefined>(
      (latest, one) => (latest && timeOf(one) <= timeOf(latest) ? latest : one),
      undefined,
    );
