import { useCallback, useEffect, useState } from 'react';

import { plainStore } from '@/platform/plainStore';

/**
 * A preference that lies on the device, null until it is read. A choice shows at once; nothing is lost
 * but the habit when it can't be kept. Without a key it lasts as long as the screen.
 */
export function useStoredText(key: string | undefined) {
  const [text, setText] = useState<string | null>(null);

  useEffect(() => {
    if (key === undefined) return;
    let isWanted = true;
    plainStore.getItem(key).then(
      (stored) => isWanted && setText((chosen) => chosen ?? stored),
      () => {}, // the default stays
    );
    return () => {
      isWanted = false;
    };
  }, [key]);

  const choose = useCallback(
    (next: string) => {
      setText(next);
      if (key !== undefined) plainStore.setItem(key, next).catch(() => {});
    },
    [key],
  );
  return [text, choose] as const;
}
