import { useEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

import type { Pages } from '@/loading/createPagedLoader';

type ReadOn = () => Promise<void>;

/** Lists draw their rows in several goes, and hear late how high they are. */
const DRAWING_MS = 200;

/** Of the list's height: nobody tries to scroll for less that lies below its edge. */
const WORTH_SCROLLING = 0.25;

function createFilling() {
  const heights = { list: 0, content: 0 };
  let readOn: ReadOn | undefined;
  let timer: ReturnType<typeof setTimeout>;

  function look() {
    clearTimeout(timer);
    const isFull = () => heights.content > heights.list * (1 + WORTH_SCROLLING);
    if (readOn) timer = setTimeout(() => isFull() || void readOn?.(), DRAWING_MS);
  }
  return {
    /** Gives the function that ends it. */
    begin(next: ReadOn) {
      readOn = next;
      look();
      return () => {
        readOn = undefined;
        clearTimeout(timer);
      };
    },
    listProps: {
      onLayout({ nativeEvent }: LayoutChangeEvent) {
        // What stands in an empty list tells its own height here, too, which is never more.
        heights.list = Math.max(heights.list, nativeEvent.layout.height);
        look();
      },
      onContentSizeChange(_width: number, height: number) {
        heights.content = height;
        look();
      },
    },
  };
}

/**
 * Reads on for as long as the rows hardly fill the list: nobody can scroll to its end then, and ask for more.
 * What it gives are props of the list.
 */
export function useFilling(readOn: ReadOn | undefined, rowCount: number) {
  const [filling] = useState(createFilling);
  useEffect(() => {
    if (readOn) return filling.begin(readOn);
  }, [filling, readOn, rowCount]);
  return filling.listProps;
}

/** The same for a list that comes page by page; it also reads on after a page that brought no rows. */
export function useReadOn(pages: Pages<unknown> & { loadNextPage: ReadOn }, rowCount: number) {
  const { loadNextPage } = pages;
  const nextPage = pages.phase === 'ready' ? pages.nextPage : 'loading';
  const countBefore = useRef(-1);
  useEffect(() => {
    const hasGrown = rowCount > 0 && rowCount !== countBefore.current;
    if (nextPage === 'there' && !hasGrown) void loadNextPage();
    countBefore.current = nextPage === 'loading' ? rowCount : -1;
  }, [nextPage, rowCount, loadNextPage]);
  return useFilling(nextPage === 'there' ? loadNextPage : undefined, rowCount);
}
