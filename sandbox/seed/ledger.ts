import type { World } from '../world/createWorld';
import { idOf } from '../world/ids';
import { mediaUrl } from '../world/publicOrigin';
import type { Favorite, Post, Trace } from '../world/records';
import { merchantId } from './merchants';
import { inDays } from './past';
import { accountId } from './people';
import { tokenAddress } from './tokens';

type Draft = { by: string; days: number; pictures?: number } & Partial<Post>;

const video = (name: string, status: 'READY' | 'PROCESSING' | 'FAILED'): Post['video'] => ({
  id: idOf(`video:${name}`),
  url: mediaUrl('sunrise.mp4'),
  status,
  playlistUrl: mediaUrl('sunrise.mp4'),
  thumbnailUrl: mediaUrl(`portrait-${name}.svg`),
  durationSec: 6,
});

const longText = Array.from(
  { length: 9 },
  (_, at) =>
    `${at + 1}. ${['Start early', 'Take the tram to the end of the line', 'Bring a book'][at % 3]}, and stop wherever the coffee smells right.`,
).join('\n\n');

const posts: Record<string, Draft> = {
  sunrise: {
    by: 'alice',
    days: 0.2,
    text: 'Worth getting up for.',
    video: video('sunrise', 'READY'),
  },
  cake: { by: 'bob', days: 0.6, text: 'Cake count of the week: four.', pictures: 4 },
  cutting: {
    by: 'alice',
    days: 0.9,
    text: 'More of this morning is on its way.',
    video: video('cutting', 'PROCESSING'),
  },
  cafe: {
    by: 'alice',
    days: 1.5,
    text: 'My second living room.',
    entity: { kind: 'MERCHANT', id: merchantId('cafe') },
  },
  broken: {
    by: 'bob',
    days: 2.4,
    text: 'This one got lost somewhere.',
    video: video('broken', 'FAILED'),
  },
  walk: { by: 'carol', days: 3.1, text: 'Nine pictures from one walk.', pictures: 9 },
  news: {
    by: 'bob',
    days: 4.3,
    text: 'For everybody who is up before the sun:',
    link: {
      url: 'https://news.example/early',
      title: 'The city wakes up early',
      description: 'Ten cafes that open at six.',
      imageUrl: mediaUrl('photo-early-city.svg'),
    },
  },
  gift: {
    by: 'alice',
    days: 5.2,
    text: 'The best present is the one you can eat.',
    entity: { kind: 'TOKEN', id: tokenAddress('cafeGift') },
  },
  mia: {
    by: 'sam',
    days: 6.5,
    text: 'Say hello to the boss.',
    entity: { kind: 'PROFILE', id: accountId('mia') },
  },
  guide: { by: 'alice', days: 7.7, text: `How to spend a free day\n\n${longText}` },
  window: { by: 'alice', days: 9.1, text: '', pictures: 1 },
  pair: { by: 'carol', days: 10.4, text: 'Before and after the rain.', pictures: 2 },
  secret: {
    by: 'alice',
    days: 11,
    text: 'A note to myself: order more beans.',
    visibility: 'PRIVATE',
  },
  friends: {
    by: 'bob',
    days: 12,
    text: 'Only for friends: noodles on Thursday?',
    visibility: 'FRIENDS',
  },
  erin: { by: 'erin', days: 13, text: 'Matinee season has begun.', pictures: 1 },
  dave: { by: 'dave', days: 14, text: 'Looking for a good mystery novel.' },
};

const smallTalk = [
  'First coat of the year.',
  'The tram was on time. Twice.',
  'Somebody left a book on the bench, so I read it.',
  'Tea after all.',
  'Long queue, good bread.',
];

function seedPosts(world: World) {
  for (const [name, { by, days, pictures = 0, ...given }] of Object.entries(posts)) {
    world.posts.put({
      id: idOf(`post:${name}`),
      userId: accountId(by),
      createdAt: inDays(world, -days),
      text: '',
      images: Array.from({ length: pictures }, (_, at) => mediaUrl(`photo-${name}-${at}.svg`)),
      visibility: 'PUBLIC',
      version: 1,
      ...given,
    });
  }
  for (let count = 0; count < 25; count += 1) {
    world.posts.put({
      id: idOf(`post:small-talk:${count}`),
      userId: accountId(['alice', 'bob', 'carol'][count % 3]!),
      createdAt: inDays(world, -15 - count * 1.7),
      text: smallTalk[count % smallTalk.length]!,
      images: count % 4 === 0 ? [mediaUrl(`photo-small-talk-${count}.svg`)] : [],
      visibility: 'PUBLIC',
      version: 1,
    });
  }
}

/** Movements leave traces by themselves; these are the forms that none of them takes. */
function seedTraces(world: World) {
  const trace = (name: string, given: Partial<Trace> & { by: string; token: string }) => {
    const { by, token, ...rest } = given;
    const tokenId = tokenAddress(token);
    world.traces.put({
      id: idOf(`trace:${name}`),
      userId: accountId(by),
      createdAt: inDays(world, -1.2),
      type: 'CONSUME',
      note: '',
      title: world.tokens.get(tokenId)!.name,
      visibility: 'PUBLIC',
      version: 1,
      tokenAddress: tokenId,
      cents: 100,
      ...rest,
    });
  };
  trace('hidden amount', {
    by: 'bob',
    token: 'cinemaGift',
    cents: null,
    createdAt: inDays(world, -3.3),
  });
  trace('group', {
    by: 'carol',
    token: 'topping',
    type: 'ISSUER_DISTRIBUTION',
    distributionGroup: {
      names: ['Carol Jensen', 'Bob Tanaka', 'Sam Lee'],
      count: 3,
      issuer: 'Night Owl Noodles',
      activities: ['Carol Jensen', 'Bob Tanaka', 'Sam Lee'].map((name, at) => ({
        name,
        type: 'ISSUER_DISTRIBUTION',
        createdAt: inDays(world, -1.2 - at / 100),
      })),
    },
  });
}

function seedFavorites(world: World) {
  const save = (by: string, targetType: Favorite['targetType'], targetId: string, days: number) =>
    world.favorites.put({
      id: idOf(`favorite:${by}:${targetId}`),
      accountId: accountId(by),
      targetType,
      targetId,
      createdAt: inDays(world, -days),
    });
  save('alice', 'TOKEN', tokenAddress('cinemaGift'), 8); // the one that she doesn't hold
  save('alice', 'TOKEN', tokenAddress('espresso'), 16);
  save('alice', 'MERCHANT', merchantId('books'), 18);
  save('alice', 'POST', idOf('post:cake'), 0.5);
  save('alice', 'POST', idOf('post:deleted'), 20);
  save('bob', 'MERCHANT', merchantId('noodles'), 2);
  save('bob', 'TOKEN', tokenAddress('greeting'), 5);
  save('bob', 'PROFILE', accountId('mia'), 9);
  save('carol', 'POST', idOf('post:guide'), 4);
}

function seedReactions(world: World) {
  const subjectId = idOf('post:sunrise');
  const readers = ['bob', 'carol', 'mia', 'sam'].map(accountId);
  for (const userId of readers)
    world.likes.put({ id: `${subjectId}:${userId}`, subjectId, userId });
  const words = ['Beautiful!', 'Where is this?', 'I was asleep.', 'Next time wake me up.', '☀️'];
  for (let count = 0; count < 25; count += 1) {
    world.comments.put({
      id: idOf(`comment:${count}`),
      subjectId,
      userId: readers[count % readers.length]!,
      text: words[count % words.length]!,
      createdAt: inDays(world, -0.19 + count * 0.005),
    });
  }
}

export function seedLedger(world: World) {
  seedPosts(world);
  seedTraces(world);
  seedFavorites(world);
  seedReactions(world);
}
