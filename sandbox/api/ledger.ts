import { refuse } from '../http/refuse';
import { ledgerPost, ledgerTrace, timelineEntry } from '../views/ledger';
import type { World } from '../world/createWorld';
import { friendsOf, otherSideOf } from '../world/friendships';
import { newId } from '../world/ids';
import { entriesOf, maySee } from '../world/ledger';
import { accountByReference } from '../world/people';
import type { Account, Post } from '../world/records';
import { type Call, forAccounts } from './call';
import { choice, type Fields, fieldsOf, optionalText, text, texts } from './fields';
import { cursorOf, matches, newestFirst } from './lists';

const AUDIENCES: unknown[] = ['ALL', 'FRIENDS', 'SELF'];
const VISIBILITIES = ['PUBLIC', 'FRIENDS', 'PRIVATE'] as const;

function checkVersion(record: { version: number }, version: unknown) {
  if (record.version !== version) refuse(409, 'Version conflict');
}

export function findPost({ world, account }: Call, postId: string) {
  const post = world.posts.get(postId.toLowerCase());
  return post && maySee(world, account, post) ? post : refuse(404, 'Post not found');
}

const mine = <T extends { userId: string }>({ account }: Call, record: T) =>
  record.userId === account.id ? record : refuse(403, 'This belongs to somebody else');

function readEntity(world: World, value: unknown): Post['entity'] {
  if (!value) return undefined;
  const fields = fieldsOf(value);
  const kind = choice(fields, 'kind', ['MERCHANT', 'TOKEN', 'PROFILE']);
  const reference = text(fields, 'id');
  const found = {
    MERCHANT: () => world.merchants.get(reference),
    TOKEN: () => world.tokens.get(reference.toLowerCase()),
    PROFILE: () => accountByReference(world, reference),
  }[kind]();
  return { kind, id: found?.id ?? refuse(400, 'Nothing to show under this id') };
}

function readLink(value: unknown): Post['link'] {
  if (!value) return undefined;
  const fields = fieldsOf(value);
  const [title = '', description = '', imageUrl = ''] = ['title', 'description', 'imageUrl'].map(
    (name) => optionalText(fields, name),
  );
  return { url: text(fields, 'url'), title, description, imageUrl };
}

/** A new video takes a while until it can be watched. */
function addVideo(world: World, body: Fields): Post['video'] {
  const url = optionalText(body, 'videoUrl');
  if (!url) return undefined;
  const video: Post['video'] = {
    id: newId(),
    url,
    status: 'PROCESSING',
    playlistUrl: url,
    thumbnailUrl: optionalText(body, 'videoThumbUrl') ?? '',
    durationSec: Number(body.videoDurationSec ?? 0),
  };
  const { settleMs } = world.settings;
  if (settleMs !== null) world.clock.after(settleMs, () => (video.status = 'READY'));
  return video;
}

function readContent(world: World, body: Fields) {
  const content = {
    text: optionalText(body, 'text') ?? '',
    images: texts(body, 'images', { max: 9 }),
    visibility: choice(body, 'visibility', VISIBILITIES),
    link: readLink(body.link),
    entity: readEntity(world, body.entity),
  };
  const { images, link, entity } = content;
  const isEmpty = !content.text.trim() && images.length === 0 && !link && !entity;
  if (isEmpty && !body.videoUrl && !body.videoId) refuse(400, 'A post needs some content');
  return content;
}

const previews: Record<string, { title: string; description: string }> = {
  'www.tavrin.example': {
    title: 'tavrin: one wallet for all your shops',
    description: 'Gift cards, tickets and memberships in one place.',
  },
  'news.example': { title: 'The city wakes up early', description: 'Ten cafes that open at six.' },
};

function previewLink(url: string) {
  const address = URL.canParse(url) ? new URL(url) : refuse(400, 'This is no address');
  if (address.hostname.startsWith('fail.')) refuse(422, 'This page could not be read');
  const known = previews[address.hostname] ?? { title: address.hostname, description: '' };
  return { url, imageUrl: '', ...known };
}

const circleOf = (world: World, account: Account) => [
  account,
  ...friendsOf(world, account).map((one) => world.accounts.get(otherSideOf(one, account))!),
];

export const ledger = forAccounts({
  'GET /ledger/timeline': ({ world, account, query }) => {
    const entries = entriesOf(world, account, circleOf(world, account)).filter(
      ({ kind }) => query.filter !== 'posts' || kind === 'post',
    );
    return cursorOf(newestFirst(entries), query, (entry) => timelineEntry(world, account, entry));
  },

  'POST /ledger/posts': ({ world, account, body }) => {
    const post = world.posts.put({
      id: newId(),
      userId: account.id,
      createdAt: world.clock.isoNow(),
      version: 1,
      ...readContent(world, body),
      video: addVideo(world, body),
    });
    return ledgerPost(world, account, post);
  },

  'GET /ledger/posts/:postId': (call, postId) =>
    ledgerPost(call.world, call.account, findPost(call, postId)),

  'PATCH /ledger/posts/:postId': (call, postId) => {
    const { world, account, body } = call;
    const post = mine(call, findPost(call, postId));
    checkVersion(post, body.expectedVersion);
    const keepsVideo = post.video !== undefined && body.videoId === post.video.id;
    Object.assign(post, readContent(world, body), {
      video: keepsVideo ? post.video : addVideo(world, body),
      version: post.version + 1,
    });
    return ledgerPost(world, account, post);
  },

  'DELETE /ledger/posts/:postId': (call, postId) => {
    const post = mine(call, findPost(call, postId));
    checkVersion(post, call.body.expectedVersion);
    call.world.posts.remove(post.id);
  },

  'PATCH /ledger/traces/:traceId': (call, traceId) => {
    const { world, account, body } = call;
    const trace = mine(call, world.traces.get(traceId) ?? refuse(404, 'Trace not found'));
    checkVersion(trace, body.version);
    const note = optionalText(body, 'note') ?? '';
    if (note.length > 2000) refuse(400, 'The note may have 2000 characters');
    const visibility = choice(body, 'visibility', VISIBILITIES);
    Object.assign(trace, { note, visibility, version: trace.version + 1 });
    return ledgerTrace(world, account, trace);
  },

  'DELETE /ledger/traces/:traceId': (call, traceId) => {
    const { traces } = call.world;
    const trace = mine(call, traces.get(traceId) ?? refuse(404, 'Trace not found'));
    checkVersion(trace, call.body.version);
    traces.remove(trace.id);
  },

  'GET /ledger/search': ({ world, account, query }) => ({
    items: newestFirst(
      world.posts.filter((post) => matches(query.q, post.text) && maySee(world, account, post)),
    )
      .slice(0, 50)
      .map((post) => ledgerPost(world, account, post)),
  }),

  'POST /ledger/link-preview': ({ body }) => previewLink(text(body, 'url')),

  'GET /ledger/settings': ({ account }) => account.ledgerSettings,
  'PUT /ledger/settings': ({ account, body }) => {
    const present: Fields = account.ledgerSettings;
    for (const [name, value] of Object.entries(body)) {
      const isAudience = name.endsWith('Card');
      const fits = isAudience ? AUDIENCES.includes(value) : typeof value === typeof present[name];
      if (!(name in present) || !fits) refuse(400, `${name} cannot be ${String(value)}`);
    }
    Object.assign(account.ledgerSettings, body);
  },
});
