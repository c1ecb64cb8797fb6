/*
 * Checks how the paged reading of merchants ends, keeps its order and merges repeated records, and
 * how the resulting list is sorted and searched. Several tests go through `read`, which answers
 * `readAllMerchants` from a function of the page number and counts the pages asked for and the
 * most that were open at once. The others give their own `loadPage`, where single records matter
 * more than the number of requests.
 */
import { findMerchants, merchantsByName } from './directoryOrder';
import { type ListedMerchant, readAllMerchants } from './readAllMerchants';

const merchant = (id: string | number, name = `Merchant ${id}`) =>
  ({ id: String(id), name, address: '', logoUrl: '' }) satisfies ListedMerchant;

/**
 * Page 1 holds the ids 50 to 99 and page 2 those from 100 to 149, so no two pages overlap and the
 * lowest id is 50, not 0.
 */
const fifty = (page: number) => Array.from({ length: 50 }, (_, at) => merchant(page * 50 + at));

async function read(
  total: number | undefined,
  pageOf: (page: number) => ListedMerchant[],
  isWanted = async () => true,
) {
  const asked: number[] = [];
  let [open, mostOpen] = [0, 0];
  const merchants = await readAllMerchants({
    isWanted,
    async loadPage(page) {
      asked.push(page);
      open += 1;
      mostOpen = Math.max(mostOpen, open);
      // Pages 2 to 5, which are read together, wait 3, 2, 5 and 4 ms, so their answers are due in
      // another order than the requests.
      await new Promise((answer) => setTimeout(answer, 5 - (page % 4))); // later pages come first
      open -= 1;
      return { items: pageOf(page), total };
    },
  });
  return { asked: asked.length, mostOpen, ids: merchants.map(({ id }) => id) };
}

// The last two columns are the pages asked for and the merchants found. A total of 149 makes three
// pages, the last with 49. The same page for ever ends after page 1 and one batch of four, with 50
// merchants. A total of 5000 would make 100 pages, but reading stops at 40. Without a total, a
// full page promises just one more, until page 7 has only 49: 6 × 50 + 49 = 349.
test.each([
  ['the last page', 149, (page: number) => fifty(page).slice(page < 3 ? 0 : 1), 3, 149],
  ['pages that show nobody new', 5000, () => fifty(1), 5, 50],
  ['the fortieth page', 5000, fifty, 40, 2000],
  [
    'a short page, without a total',
    undefined,
    (page: number) => fifty(page).slice(page < 7 ? 0 : 1),
    7,
    349,
  ],
  ['the fortieth page, without a total', undefined, fifty, 40, 2000],
])('reading ends with %s', async (_case, total, pageOf, pages, count) => {
  const { asked, ids } = await read(total, pageOf);
  expect([asked, ids.length]).toEqual([pages, count]);
});

test('four pages are read at a time, and stay in their order', async () => {
  const { mostOpen, ids } = await read(600, fifty);
  // 600 merchants fill 12 pages, read as 1, 4, 4 and 3.
  expect(mostOpen).toBe(4);
  expect(ids).toEqual(Array.from({ length: 600 }, (_, at) => String(50 + at)));
});

test('a merchant who comes twice keeps the first place and the newer record', async () => {
  // The second page brings nobody new, which ends the reading, yet its record must already have
  // replaced the first one.
  const pages = [fifty(1), [merchant(50, 'Renamed')]];
  const merchants = await readAllMerchants({
    isWanted: async () => true,
    loadPage: async (page) => ({ items: pages[page - 1]!, total: 51 }),
  });
  expect(merchants).toHaveLength(50);
  expect(merchants[0]).toEqual(merchant(50, 'Renamed'));
});

test('nobody is asked for further pages once the directory is closed', async () => {
  let isOpen = true;
  const pageOf = (page: number) => {
    // Page 5 is the last of the batch that follows page 1, so the next question comes before page
    // 6.
    if (page === 5) isOpen = false;
    return fifty(page);
  };
  expect((await read(5000, pageOf, async () => isOpen)).asked).toBe(5);
});

test('a merchant without a name breaks neither order nor search', async () => {
  // The type promises a name, so the cast is needed to play a server that leaves it out. Reading
  // turns it into an empty text, which sorts first.
  const nameless = { ...merchant('x'), name: undefined as unknown as string };
  const merchants = await readAllMerchants({
    isWanted: async () => true,
    loadPage: async () => ({
      items: [merchant(1, 'Über'), nameless, merchant(2, 'apple')],
      total: 3,
    }),
  });
  const sorted = merchantsByName(merchants);
  expect(sorted.map(({ name }) => name)).toEqual(['', 'apple', 'Über']);
  // The typed text is trimmed and put in lower case, so it becomes "üb". Blanks alone count as no
  // search and keep all three.
  expect(findMerchants(sorted, ' ÜB ').map(({ name }) => name)).toEqual(['Über']);
  expect(findMerchants(sorted, '  ')).toHaveLength(3);
});
