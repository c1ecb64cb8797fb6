import { useNavigation } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';
import { pushIntent } from '@/services/push';

type Navigation = { setParams: (parameters: { focusItemId: string }) => void };

/**
 * The item that the dropbox was opened for. What a notification names can be taken only once, and a slow
 * start mounts the page twice; so the route keeps it.
 */
export function useFocusItemId(): string | undefined {
  const { focusItemId } = useTextParameters<'/dropbox'>();
  const navigation = useNavigation<Navigation>();
  const takeFocus = useEffectEvent(() => {
    const focus = pushIntent.consumeDropboxFocus();
    if (focus) navigation.setParams(focus);
  });
  useEffect(() => takeFocus(), []);
  return focusItemId;
}
