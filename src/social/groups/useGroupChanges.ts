import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { createRequestId } from '@/services/api';
import type { ApiEnvelope } from '@/services/api/types';
import { useDialog } from '@/ui/useDialog';

import { createMutationIds } from './createMutationIds';

/** Any success will do, but an answer that names another code has refused. */
async function refuseOtherCodes(request: Promise<Partial<ApiEnvelope<unknown>>>) {
  const { code } = await request;
  if (typeof code === 'number' && code !== 0) throw new Error(`Refused with code ${code}`);
}

/** What the buttons of the groups do at the server, one at a time, and the page's one dialog. */
export function useGroupChanges() {
  const { t } = useTranslation();
  const { isBusy, run } = useAction();
  const { show, dialogProps } = useDialog();
  const [{ mutationId, forget }] = useState(() => createMutationIds(createRequestId));

  /** The page stays busy until `settle` has brought the news; `onDone` may leave it. */
  function act(
    request: () => Promise<ApiEnvelope<unknown>>,
    { settle, onDone }: { settle?: () => Promise<void>; onDone?: () => void },
  ) {
    void run(
      async () => {
        await refuseOtherCodes(request());
        forget();
        await settle?.();
      },
      onDone,
      () => show('', t('groups.error')),
    );
  }
  return { isBusy, act, mutationId, forget, show, dialogProps };
}

export type GroupChanges = ReturnType<typeof useGroupChanges>;
