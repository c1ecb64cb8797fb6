/*
 * Turns route parameters into the draft a compose screen starts with. An edit starts empty
 * whatever else the route carries; otherwise the prefilled text and a shared card are taken over.
 */
import type { RouteParameters } from '@/platform/routes';

import type { LedgerEntity } from '../../records/postEntity';
import { type Draft, emptyDraft } from './draft';

type Parameters = RouteParameters<'/ledger-compose'>;

const KINDS = ['MERCHANT', 'TOKEN', 'PROFILE'];

function readStats(stats: string | null | undefined): LedgerEntity['stats'] {
  try {
    // Missing or empty stats are parsed as `null` and end as undefined, just like text that isn't
    // JSON.
    return JSON.parse(stats || 'null') ?? undefined;
  } catch {
    return undefined; // the card does without
  }
}

function readEntity(parameters: Parameters): LedgerEntity | null {
  const { entityKind: kind, entityId: id, entityTitle: title } = parameters;
  // A card needs a known kind, an id and a title; lacking one, the draft simply has no card.
  if (!kind || !id || !title || !KINDS.includes(kind)) return null;
  return {
    kind,
    id,
    title,
    imageUrl: parameters.entityImageUrl,
    subtitle: parameters.entityDescription,
    stats: readStats(parameters.entityStats),
  };
}

/** The draft that another page, mostly the share panel, begins for the user. */
export const readRouteDraft = (parameters: Parameters): Draft =>
  parameters.editPostId
    ? emptyDraft
    : { ...emptyDraft, text: parameters.prefill ?? '', entity: readEntity(parameters) };
