import { useEffect } from 'react';

import type { Composer } from './createComposer';
import { type Draft, findMissingCard, withFoundLink } from './draft/draft';

const WAIT_MS = 500;

/** Gives the first link in the text its card, once its author pauses. */
export function useFoundLinks(composer: Composer, draft: Draft, isEditable: boolean) {
  const { text, linkField } = draft;
  const isWanted = isEditable && !linkField.isOpen; // an open field is for another link
  const url = isWanted ? findMissingCard(draft) : null;
  useEffect(() => {
    if (!url) return;
    const timer = setTimeout(() => {
      composer.previewLink(url).then(
        (preview) => composer.change((now) => withFoundLink(now, url, preview)),
        () => {}, // it may not be typed to the end yet
      );
    }, WAIT_MS);
    return () => clearTimeout(timer);
  }, [composer, url, text]);
}
