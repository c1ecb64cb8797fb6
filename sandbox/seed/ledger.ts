/*
 * Fills the world with its social side: posts, traces, favorites, and the likes and comments under
 * one post. Records name people, shops and Tokens by short names, which the id helpers turn into
 * ids, so one record can point to another without a lookup. Accounts and Tokens have to be in the
 * world before this runs, because trace titles are read from the Tokens and the calls to tellOwner
 * need whole accounts. Dates are counted in days back from the world's clock.
 */
import type { Mark } from '../pictures/marks';
import type { World } from '../world/createWorld';
import { idOf } from '../world/ids';
import { tellOwner } from '../world/ledger';
import { mediaUrl } from '../world/publicOrigin';
import type { Favorite, Post, Trace } from '../world/records';
import { merchantId } from './merchants';
import { daysAgo, inDays } from './past';
import { accountId } from './people';
import { comments, dailyPosts } from './smallTalk';
import { tokenAddress } from './tokens';

/**
 * A post in short form: `by` is a handle, `days` the age, and `pictures` a count from which the
 * addresses are made. Any field of Post may be given too and then wins over the default in
 * seedPosts.
 */
type Draft = {
  by: string;
  days: number;
  pictures?: number;
  /** What the pictures show, if not the country around the town. */
  shows?: Mark;
} & Partial<Post>;

/**
 * Each status gets the same clip and the same playlist address, so only `status` tells a failed or
 * unfinished video from one that is ready.
 */
const video = (name: string, status: 'READY' | 'PROCESSING' | 'FAILED'): Post['video'] => ({
  id: idOf(`video:${name}`),
  url: mediaUrl('sunrise.mp4'),
  status,
  playlistUrl: mediaUrl('sunrise.mp4'),
  thumbnailUrl: mediaUrl(`portrait-early-${name}.svg`),
  durationSec: 6,
});

/**
 * Kept out of the table for its length; the blank lines between the points are part of the text.
 */
const freeDay = `How to spend a free day

1. Get up before you have to. It makes the day longer and you feel very clever.

2. Take the tram to the end of the line. Hardly anybody does, and there is always a bakery.

3. Walk back part of the way. Turn left wherever you usually turn right.

4. Bring a book, and don’t read it. It only has to be there.

5. Sit down where the coffee smells right. Order what the person before you ordered.

6. Call somebody you haven’t called for a year. They are free too, it turns out.

7. Buy flowers for the kitchen table.

8. Be home before it gets dark, and cook something that takes too long.

9. Tell nobody how good it was, or they will all come along next time.`;

/**
 * The key goes into the post's id, `post:cake` for `cake`, and into its picture names. Favorites
 * and reactions further down build the ids of `cake`, `guide` and `sunrise` again by hand, so a
 * key renamed here has to be renamed there. Ages may be fractions: 0.2 days is 4.8 hours.
 */
const posts: Record<string, Draft> = {
  sunrise: {
    by: 'alice',
    days: 0.2,
    text: 'Worth getting up for.',
    video: video('sunrise', 'READY'),
  },
  cake: { by: 'bob', days: 0.6, text: 'Cake count of the week: four.', pictures: 4, shows: 'cake' },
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
  guide: { by: 'alice', days: 7.7, text: freeDay },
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
  erin: { by: 'erin', days: 13, text: 'Matinee season has begun.', pictures: 1, shows: 'film' },
  dave: { by: 'dave', days: 14, text: 'Looking for a good mystery novel.' },
};

/**
 * Pictures are numbered from 0. `cake`, with 4 and a mark, gets still-cake-0-cake.svg to
 * still-cake-3-cake.svg; `walk`, with 9 and no mark, gets photo-walk-0.svg to photo-walk-8.svg. A
 * count of 0 gives an empty list.
 */
const picturesOf = (name: string, count: number, shows?: Mark) =>
  Array.from({ length: count }, (_, at) =>
    mediaUrl(shows ? `still-${name}-${at}-${shows}.svg` : `photo-${name}-${at}.svg`),
  );

function seedPosts(world: World) {
  // The four short-form fields are taken out here so that they don't land in the record. What is
  // left is spread last and replaces defaults, as `visibility` does for `secret`.
  const post = (name: string, { by, days, pictures = 0, shows, ...given }: Draft) =>
    world.posts.put({
      id: idOf(`post:${name}`),
      userId: accountId(by),
      createdAt: inDays(world, -days),
      text: '',
      images: picturesOf(name, pictures, shows),
      visibility: 'PUBLIC',
      version: 1,
      ...given,
    });
  for (const [name, draft] of Object.entries(posts)) post(name, draft);
  // These come with a text and perhaps a mark; author, age and picture follow from the position in
  // the list.
  for (const [at, { text, shows }] of dailyPosts.entries()) {
    const by = ['alice', 'bob', 'carol'][at % 3]!;
    // A mark always brings one picture; without a mark, positions 0, 8, 16 and so on get one.
    const pictures = shows || at % 8 === 0 ? 1 : 0;
    // Starts at 15 days, behind the oldest named post at 14. Position 2 is Carol's and 15 + 3.4 =
    // 18.4 days old.
    post(`daily-${at}`, { by, days: 15 + at * 1.7, text, shows, pictures });
  }
}

/** Movements leave traces by themselves; these are the forms that none of them takes. */
function seedTraces(world: World) {
  // Without further fields this is a public CONSUME of 100 cents, 1.2 days ago. The Token must
  // exist, since its name becomes the title.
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
  // The null replaces the default of 100 cents, so this trace has no amount.
  trace('hidden amount', {
    by: 'bob',
    token: 'cinemaGift',
    cents: null,
    createdAt: inDays(world, -3.3),
  });
  // `names`, `count` and `activities` tell of the same three people and have to be changed
  // together. Each activity is a hundredth of a day, 14.4 minutes, older than the one before it.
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
  // `days` is the age of the saving, not of its target, so keep it below the target's age: the
  // cake post is 0.6 days old and was saved 0.5 days ago. Person and target make up the id, so the
  // same pair twice would share one id.
  const save = (by: string, targetType: Favorite['targetType'], targetId: string, days: number) =>
    world.favorites.put({
      id: idOf(`favorite:${by}:${targetId}`),
      accountId: accountId(by),
      targetType,
      targetId,
      createdAt: inDays(world, -days),
    });
  save('alice', 'TOKEN', tokenAddress('ramen'), 8); // the one that she doesn't hold
  save('alice', 'TOKEN', tokenAddress('espresso'), 16);
  save('alice', 'MERCHANT', merchantId('books'), 18);
  save('alice', 'POST', idOf('post:cake'), 0.5);
  // None of the posts above is called `deleted`, so this favorite has no target among them.
  save('alice', 'POST', idOf('post:deleted'), 20);
  save('bob', 'MERCHANT', merchantId('noodles'), 2);
  save('bob', 'TOKEN', tokenAddress('greeting'), 5);
  save('bob', 'PROFILE', accountId('mia'), 9);
  save('carol', 'POST', idOf('post:guide'), 4);
}

function seedReactions(world: World) {
  const person = (handle: string) => world.accounts.get(accountId(handle))!;
  const sunrise = { kind: 'POST', id: idOf('post:sunrise'), ownerId: accountId('alice') } as const;
  const readers = ['bob', 'carol', 'mia', 'sam'].map(accountId);
  for (const userId of readers) {
    // Post and person together are the id, which leaves room for one like from each person.
    world.likes.put({ id: `${sunrise.id}:${userId}`, subjectId: sunrise.id, userId });
  }
  for (const [at, text] of comments.entries()) {
    // Authors go round the four readers and then Alice: comment 4 is hers, comment 5 Bob's again.
    // The first is 0.19 days old, just after the post at 0.2, and each one follows 7.2 minutes
    // after the last. From the 40th on, they would lie in the future.
    world.comments.put({
      id: idOf(`comment:${at}`),
      subjectId: sunrise.id,
      userId: [...readers, accountId('alice')][at % 5]!,
      text,
      createdAt: inDays(world, -0.19 + at * 0.005),
    });
  }
  // tellOwner is given no date, so daysAgo turns the clock back around the call.
  daysAgo(world, 0.18, () => tellOwner(world, person('bob'), sunrise, 'LIKE'));
  daysAgo(world, 0.06, () => tellOwner(world, person('sam'), sunrise, 'COMMENT'));
}

export function seedLedger(world: World) {
  seedPosts(world);
  seedTraces(world);
  seedFavorites(world);
  seedReactions(world);
}
