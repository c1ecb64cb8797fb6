import { useEffect } from 'react';

import { replaceRoute } from '@/platform/navigation';

/** An address that the app doesn't know leads to the tabs. */
export function NotFoundScreen() {
  useEffect(() => replaceRoute('/(tabs)'), []);
  return null;
}
