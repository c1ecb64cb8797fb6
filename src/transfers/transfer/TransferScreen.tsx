import { useTextParameters } from '@/platform/useTextParameters';

import { useAccountScreenGuard } from '../form/useAccountScreenGuard';
import { useVisitNumber } from '../form/useVisitNumber';
import { readTransferRoute } from './rules/transferRoute';
import { TransferPage } from './TransferPage';
import { useKeptForm } from './useKeptForm';

/**
 * Pays from the wallet: an address, a merchant, or the friend of a chat. The page begins anew each time
 * somebody comes to it, or opens it for something else. So cards and recipients are always looked up
 * afresh, and whatever was under way is over; only what was typed is kept.
 */
export function TransferScreen() {
  const route = readTransferRoute(useTextParameters<'/transfer'>());
  const kept = useKeptForm(route);
  const isOpen = useAccountScreenGuard();
  const visit = useVisitNumber();
  return <TransferPage key={`${route.key} ${visit}`} {...{ route, kept, isOpen }} />;
}
