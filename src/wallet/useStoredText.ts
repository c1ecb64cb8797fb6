import { useEffect, useState } from 'react';

import { plainStore } from '@/platform/plainStore';

/**
 * A preference that lies on the device, null until it is read. A choice shows at once, and is kept as
 * soon as the key is known; nothing is lost but the habit when it can't be kept.
 */
export function useStoredText(key: string | undefined) {
  const [stored, setStored] = useState<string | null>(null);
  const [chosen, choose] = useState<string>();

  useEffect(() => {
    if (key === undefined) return;
    let isWanted = true;
    plainStore.getItem(key).then(
      (text) => isWanted && setStored(text),
      () => {}, // the default stays
    );
    return () => {
      isWanted = false;
    };
  }, [key]);

  useEffect(() => {
    if (key !== undefined && chosen !== undefined) plainStore.setItem(key, chosen).catch(() => {});
  }, [key, chosen]);

  return [chosen ?? stored, choose] as const;
}
