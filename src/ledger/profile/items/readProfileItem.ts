import type {
  LedgerFavorite,
  LedgerFavoriteActivity,
  LedgerPost,
  LedgerTarget,
  LedgerTrace,
} from '@/services/api/types';

import { isPostTarget } from '../../records/postEntity';

export type SavingActivity = LedgerFavoriteActivity & {
  favorite: NonNullable<LedgerFavoriteActivity['favorite']>;
};

/** One entry of somebody's page. */
export type ProfileItem =
  | { kind: 'post'; record: LedgerPost }
  | { kind: 'trace'; record: LedgerTrace }
  /** The news that the person saved something. */
  | { kind: 'favorite-activity'; record: SavingActivity }
  /** What the person has saved. */
  | { kind: 'favorite'; record: LedgerFavorite };

type Fields = Record<string, unknown>;

const isObject = (value: unknown): value is Fields => typeof value === 'object' && value !== null;

/** The server doesn't name the kinds: the first of these fields that a record has tells. */
function kindOf(record: Fields): ProfileItem['kind'] {
  if ('availability' in record) return 'favorite';
  if ('favorite' in record) return 'favorite-activity';
  return 'title' in record ? 'trace' : 'post';
}

const isWhole: Record<ProfileItem['kind'], (record: Fields) => boolean> = {
  favorite: ({ availability }) => availability === 'AVAILABLE' || availability === 'UNAVAILABLE',
  'favorite-activity': ({ favorite }) => isObject(favorite),
  trace: ({ title }) => typeof title === 'string',
  post: (record) => 'text' in record,
};

/** Null for a record that can't be shown: one broken entry must not take the others away. */
export function readProfileItem(record: unknown): ProfileItem | null {
  if (!isObject(record) || typeof record.id !== 'string') return null;
  const kind = kindOf(record);
  return isWhole[kind](record) ? ({ kind, record } as unknown as ProfileItem) : null;
}

export const profileItemKey = ({ kind, record }: ProfileItem) => `${kind}:${record.id}`;

/** What somebody saved, as long as it is there. */
export const savedTarget = ({ availability, target }: LedgerFavorite): LedgerTarget | null =>
  target && availability === 'AVAILABLE' && typeof target.id === 'string' ? target : null;

/** The post that an item shows, if it shows one. */
export function postOf({ kind, record }: ProfileItem): LedgerPost | null {
  if (kind === 'post') return record;
  if (kind === 'trace') return null;
  const [{ targetType }, target] =
    kind === 'favorite' ? [record, savedTarget(record)] : [record.favorite, record.favorite.target];
  return target && isPostTarget(targetType, target) ? target : null;
}
