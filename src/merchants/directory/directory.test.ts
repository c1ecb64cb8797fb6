import { findMerchants, merchantsByName } from './directoryOrder';
import { type ListedMerchant, readAllMerchants } from './readAllMerchants';

const merchant = (id: string | number, name = `Merchant ${id}`) =>
  ({ id: String(id), name, address: '', logoUrl: '' }) satisfies ListedMerchant;

const fifty = (page: number) => Array.from({ length: 50 }, (_, at) => merchant(page * 50 + at));

async function read(pageOf: (page: number) => ListedMerchant[], isWanted = async () => true) {
  const asked: number[] = [];
  const merchants = await readAllMerchants({
    isWanted,
    async loadPage(page) {
      asked.push(page);
      return { items: pageOf(page) };
    },
  });
  return { asked: asked.length, ids: merchants.map(({ id }) => id) };
}

test.each([
  [
    'the first page that is not full',
    (page: number) => fifty(page).slice(page < 3 ? 0 : 1),
    3,
    149,
  ],
  ['a page that shows nobody new', () => fifty(1), 2, 50],
  ['the fortieth page', fifty, 40, 2000],
])('reading ends with %s', async (_case, pageOf, pages, count) => {
  const { asked, ids } = await read(pageOf);
  expect([asked, ids.length]).toEqual([pages, count]);
});

test('a merchant who comes twice keeps the first place and the newer record', async () => {
  const pages = [fifty(1), [merchant(50, 'Renamed')]];
  const merchants = await readAllMerchants({
    isWanted: async () => true,
    loadPage: async (page) => ({ items: pages[page - 1]! }),
  });
  expect(merchants).toHaveLength(50);
  expect(merchants[0]).toEqual(merchant(50, 'Renamed'));
});

test('nobody is asked for further pages once the directory is closed', async () => {
  let isOpen = true;
  const pageOf = (page: number) => {
    isOpen = page < 3;
    return fifty(page);
  };
  expect((await read(pageOf, async () => isOpen)).asked).toBe(3);
});

test('a merchant without a name breaks neither order nor search', async () => {
  const nameless = { ...merchant('x'), name: undefined as unknown as string };
  const merchants = await readAllMerchants({
    isWanted: async () => true,
    loadPage: async () => ({ items: [merchant(1, 'Über'), nameless, merchant(2, 'apple')] }),
  });
  const sorted = merchantsByName(merchants);
  expect(sorted.map(({ name }) => name)).toEqual(['', 'apple', 'Über']);
  expect(findMerchants(sorted, ' ÜB ').map(({ name }) => name)).toEqual(['Über']);
  expect(findMerchants(sorted, '  ')).toHaveLength(3);
});
