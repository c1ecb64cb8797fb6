/*
 * Provides a settings row that opens a route; everything except icon and route passes unchanged to
 * ListRow.
 */
import { openRoute } from '@/platform/navigation';
import type { Route } from '@/platform/routes';
import { ListRow } from '@/ui/ListGroup';

import { RowIcon, type RowIconName } from './RowIcon';

type Props = { testID: string; icon: RowIconName; title: string; subtitle?: string; route: Route };

/** Leads to another page. */
export const PageRow = ({ icon, route, ...row }: Props) => (
  <ListRow {...row} leadingIcon={<RowIcon name={icon} />} onPress={() => openRoute(route)} />
);
