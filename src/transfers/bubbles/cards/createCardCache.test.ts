import { createCardCache } from './createCardCache';

test('an account never sees what another one has asked for', async () => {
  let changeAccount = () => {};
  const answers: ((card: string) => void)[] = [];
  const ask = jest.fn(() => new Promise<string>((resolve) => answers.push(resolve)));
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

test('a failure is forgotten', async () => {
  const ask = jest.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue('bakery');
  const cache = createCardCache(ask, () => {});
  await expect(cache.load('id')).rejects.toThrow('offline');
  expect(await cache.load('id')).toBe('bakery');
});
