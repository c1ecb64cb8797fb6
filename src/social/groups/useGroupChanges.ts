import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { accepted } from '@/services/api/accepted';
import { createRequestId } from '@/services/api/groups';
import type { ApiEnvelope } from '@/services/api/types';

import { usePeopleDialog } from '../usePeopleDialog';
import { createMutationIds } from './createMutationIds';

/** What the buttons of the groups do at the server, one at a time, and the page's one dialog. */
export function useGroupChanges() {
  const { t } = useTranslation();
  const { isBusy, run } = useAction();
  const { show, dialogProps } = usePeopleDialog();
  const [{ mutationId, forget }] = useState(() => createMutationIds(createRequestId));

  /** The page stays busy until `reload` has brought the news. */
  function act(
    request: () => Promise<ApiEnvelope<unknown>>,
    { reload, onAccepted }: { reload?: () => Promise<void>; onAccepted?: () => void },
  ) {
    void run(
      async () => {
        await accepted(request());
        forget();
        onAccepted?.();
        await reload?.();
      },
      undefined,
      () => {
        show('', t('groups.error'));
        void reload?.(); // the server may have done it all the same
      },
    );
  }
  return { isBusy, act, mutationId, forget, show, dialogProps };
}

export type GroupChanges = ReturnType<typeof useGroupChanges>;
