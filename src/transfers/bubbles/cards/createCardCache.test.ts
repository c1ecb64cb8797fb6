import { apiError } from '@/services/api/apiError';

import { createCardCache } from './createCardCache';

const answer = (data: string | null) => ({ code: 0, message: 'ok', data });

test('an account never sees what another one has asked for', async () => {
  let changeAccount = () => {};
  const answers: ((card: string) => void)[] = [];
  const ask = jest.fn(() => new Promise<string>((resolve) => answers.push(resolve)).then(answer));
  const cache = createCardCache(ask, (forget) => (changeAccount = forget));

  const early = cache.load('shop');
  answers[0]!('known to Ada');
  await early;
  expect(cache.getKnown('shop')).toBe('known to Ada');
  expect(await cache.load('shop')).toBe('known to Ada');
  expect(ask).toHaveBeenCalledTimes(1);

  const late = cache.load('bakery');
  changeAccount();
  answers[1]!('late for Ada');
  await late;
  expect(cache.getKnown('shop')).toBeUndefined();
  expect(cache.getKnown('bakery')).toBeUndefined();
});

test.each([
  ['a lost answer', new Error('offline')],
  ['a server in trouble', apiError('', undefined, 503)],
])('%s says nothing about a card', async (_, failure) => {
  const ask = jest.fn().mockRejectedValueOnce(failure).mockResolvedValue(answer('bakery'));
  const cache = createCardCache(ask, () => {});
  await expect(cache.load('id')).rejects.toBe(failure);
  expect(cache.getKnown('id')).toBeUndefined();
  expect(await cache.load('id')).toBe('bakery');
});

test('a card about nobody is known as gone, at once where nobody could be asked for', async () => {
  const ask = jest.fn().mockResolvedValueOnce(answer(null));
  const cache = createCardCache(ask, () => {});
  ask.mockRejectedValueOnce(apiError('User not found', undefined, 404));
  expect([await cache.load('a'), await cache.load('b')]).toEqual(['gone', 'gone']);
  const ids = ['', '.', '..', '\ud800', 'a'.repeat(20_000)];
  expect(ids.map(cache.getKnown)).toEqual(ids.map(() => 'gone'));
});
