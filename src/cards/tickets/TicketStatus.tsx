import { useTranslation } from '@/i18n';

import { StatusPill } from './StatusPill';
import { statusTone } from './ticketRules';

/** The state of a ticket or an order; one that has no text yet is shown as the server names it. */
export function TicketStatus({ status }: { status: string }) {
  const { t } = useTranslation();
  const text = t(`eventTickets.${status}`, { defaultValue: status.replace(/^order_/, '') });
  return <StatusPill text={text} tone={statusTone(status)} />;
}
