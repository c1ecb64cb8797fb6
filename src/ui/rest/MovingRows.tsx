import { type PropsWithChildren, useLayoutEffect, useRef, useState } from 'react';

import { createSignal } from '@/store/createSignal';

import { MovedRowsContext } from './useRest';

type Props = PropsWithChildren<{
  /** The rows from above to below, each by what stays the same about it. */
  ids: readonly string[];
}>;

/** Stands around a list: when its rows change places, the final buttons in them rest. */
export function MovingRows({ ids, children }: Props) {
  const [moves] = useState(createSignal);
  const former = useRef(ids);
  useLayoutEffect(() => {
    // Further rows at the end move nothing.
    const haveMoved = former.current.some((id, index) => id !== ids[index]);
    former.current = ids;
    if (haveMoved) moves.notify();
  }, [moves, ids]);
  return <MovedRowsContext value={moves.subscribe}>{children}</MovedRowsContext>;
}
