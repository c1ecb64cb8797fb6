import type { ServerEnvironmentSnapshot } from '@/environment';
import type { AccountOwner } from '@/session';

import type { PostVideo } from '../PostVideoPlayer';

/** One entry of a list whose pictures or video can be opened. */
export type PreviewMediaSource = {
  /** Unique within the list. */
  key: string;
  /** Must change with the media: it alone tells whether an entry is still the same. */
  version: string;
  images: readonly string[];
  video?: PostVideo | null;
};

export type PreviewInput = {
  /** Whose data the screen shows; nothing opens without an owner and an environment. */
  owner?: AccountOwner | null;
  environment?: ServerEnvironmentSnapshot | null;
  /** Names the route and the view on it. */
  routeKey: string;
  sources: readonly PreviewMediaSource[];
};

/** Stands for one entry for as long as its version stays; a version that comes back is a new entry. */
export type PreviewEntry = { readonly source: PreviewMediaSource };

export type DrawnSources = {
  readonly owner: AccountOwner | null;
  readonly environment: ServerEnvironmentSnapshot | null;
  /** A new object whenever account, server or route change. */
  readonly scope: { readonly key: string };
  readonly entries: ReadonlyMap<string, PreviewEntry>;
};

/** What a drawing of the screen offers; the previous one itself when nothing that matters changed. */
export function drawSources(
  previous: DrawnSources | null,
  { owner = null, environment = null, routeKey, sources }: PreviewInput,
): DrawnSources {
  const key = JSON.stringify([
    owner?.token,
    owner?.revision,
    environment?.baseUrl,
    environment?.revision,
    routeKey,
  ]);
  const entries = new Map(sources.map((source) => [source.key, { source }]));
  let isSame = entries.size === previous?.entries.size;
  for (const [entryKey, { source }] of entries) {
    const held = previous?.entries.get(entryKey);
    if (held?.source.version === source.version) entries.set(entryKey, held);
    else isSame = false;
  }
  if (previous?.scope.key !== key) return { owner, environment, scope: { key }, entries };
  return isSame ? previous : { ...previous, entries };
}
