/*
 * Drives the list of all merchants and the pages of a single one in a browser, against a sandbox
 * whose data and answers the tests bend. The first two tests fill the directory before anybody
 * signs in, so that the first read already finds a long list. A rule given without a count spoils
 * one read and is then used up: a retry succeeds with nothing lifted, and a second failure needs a
 * new rule. Hiding and showing the page makes it read a merchant again.
 */
import type { Page } from '@playwright/test';

import { merchantId } from '../sandbox/seed/merchants';
import { expect, setVisible, test } from './fixtures';

const heading = (page: Page, letter: string) =>
  page.getByTestId('all-merchants-list').getByRole('heading', { name: letter, exact: true });
const letter = (page: Page, name: string) => page.getByTestId(`all-merchants-alpha-${name}`);
const chosen = ['aria-current', 'true'] as const;

/** How many rows show a loaded picture, of their own merchant or of another one. */
const countPictures = (page: Page, whose: 'own' | 'strange') =>
  page.getByTestId(/^all-merchants-row-/).evaluateAll(
    (rows, isOwn) =>
      rows.filter((row) => {
        const id = row.dataset.testid!.replace('all-merchants-row-', '');
        // A picture that is still loading or has failed has a natural width of 0, so it counts
        // neither as own nor as strange.
        const shown = [...row.querySelectorAll('img')].filter(
          ({ naturalWidth }) => naturalWidth > 0,
        );
        // The address of a merchant's own picture contains the id from the row's test id, so one
        // loaded picture without it makes the row strange.
        return shown.some(({ src }) => src.includes(id) === isOwn);
      }).length,
    whose === 'own',
  );

test('hundreds of merchants are jumped through by letter, scrolled and searched', async ({
  page,
  startAs,
  bend,
  hold,
}) => {
  await bend('POST', 'fill', { merchants: 400 });
  await startAs('alice');
  await page.goto('/contacts');
  await page.getByTestId('contacts-all-merchants').click();
  await expect(heading(page, 'A')).toBeInViewport();
  await expect(letter(page, 'A')).toHaveAttribute(...chosen);
  await expect(letter(page, 'S')).toBeDisabled();

  await expect.poll(() => countPictures(page, 'own')).toBeGreaterThan(5);
  const pictures = await hold({ path: '/media/*' }, { times: 0 });
  await letter(page, 'N').click();
  await expect(heading(page, 'N')).toBeInViewport();
  // Counted once, not polled, as a poll would wait until a wrong picture had gone. The pictures of
  // N are held back, so a strange one would be left over from a row shown before.
  expect(await countPictures(page, 'strange')).toBe(0);
  await pictures.letGo();
  await expect(letter(page, 'N')).toHaveAttribute(...chosen);
  // The wheel acts on what lies under the mouse. Going up from the start of N leads into M, and
  // the marked letter has to follow.
  await page.getByTestId('all-merchants-list').hover();
  await page.mouse.wheel(0, -600);
  await expect(letter(page, 'M')).toHaveAttribute(...chosen);

  await page.getByTestId('all-merchants-search-input').fill('tea');
  await expect(heading(page, 'A')).toBeInViewport();
  // A leading space, mixed case and two parts of words still have to find the one merchant.
  await page.getByTestId('all-merchants-search-input').fill(' owl NOO');
  await expect(page.getByTestId(/^all-merchants-row-/)).toHaveCount(1);
  await page.getByTestId(`all-merchants-row-${merchantId('noodles')}`).click();
  await expect(page).toHaveURL(`/merchant-detail?id=${merchantId('noodles')}`);
  await page.goBack();
  await page.getByTestId('all-merchants-search-input').fill('nobody');
  await expect(page.getByText('No results found')).toBeVisible();
});

test('a directory of which one page fails is read again from the start', async ({
  page,
  signIn,
  bend,
}) => {
  await bend('POST', 'fill', { merchants: 60 });
  await signIn('alice');
  // Only the second page fails, but a directory with a gap isn't shown: the list goes away as a
  // whole.
  const match = { path: '/consumer/merchants', query: { page: '2' } };
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await page.goto('/all-merchants');
  await page.getByTestId('all-merchants-retry').click();
  await expect(heading(page, 'A')).toBeVisible();

  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await page.getByRole('button', { name: 'Refresh' }).press('Enter');
  await expect(page.getByTestId('all-merchants-retry')).toBeVisible();
  await expect(page.getByTestId('all-merchants-list')).toHaveCount(0);
});

test('a merchant’s hours and contacts are those of the moment', async ({ page, startAs, bend }) => {
  const cafe = merchantId('cafe');
  await startAs('alice');
  await page.goto(`/merchant-detail?id=${cafe}`);
  await page.getByTestId('issuer-view-info').click();
  await expect(page.getByTestId('issuer-info-hours')).toContainText('Sat09:00-12:00, 13:00-17:00');
  await expect(page.getByTestId('issuer-info-status')).toHaveText(/^(Open|Closed) · /);

  await setVisible(page, false);
  // The address has spaces around it and no scheme, yet the click below has to open it over https.
  // An empty phone number leaves no row.
  const changes = { website: ' books.example ', contactPhone: '' };
  await bend('PUT', `state/merchants/${cafe}`, changes);
  await setVisible(page, true);
  await expect(page.getByTestId('issuer-info-website')).toContainText('books.example');
  await expect(page.getByTestId('issuer-info-phone')).toHaveCount(0);
  // Set on the context, because a route of the page wouldn't catch the first request of a popup.
  await page.context().route('https://books.example/', (route) => route.fulfill({ body: 'Books' }));
  const opened = page.waitForEvent('popup');
  await page.getByTestId('issuer-info-website').click();
  await expect((await opened).getByText('Books')).toBeVisible();

  await bend('POST', 'rules', { match: { path: `/consumer/merchants/${cafe}` }, answer: 'drop' });
  await setVisible(page, false);
  await setVisible(page, true);
  await page.getByTestId('issuer-info-retry').click();
  await expect(page.getByTestId('issuer-info-header')).toContainText('Corner Cafe');
});

test('a merchant’s Tokens stay when a newer look at them fails', async ({
  page,
  startAs,
  bend,
}) => {
  const match = { path: `/consumer/merchants/${merchantId('cafe')}` };
  await startAs('alice');
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await page.goto(`/merchant-cards?id=${merchantId('cafe')}`);
  await page.getByTestId('merchant-cards-retry').click();
  const card = page.getByRole('button', { name: 'Corner Cafe Gift Card' });
  await expect(card).toBeVisible();

  // The Tokens are on the page by now, so this failure may only add a message: no error takes
  // their place, and the card still opens.
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await page.getByRole('button', { name: 'Refresh' }).press('Enter');
  await expect(page.getByText('Merchant details unavailable')).toBeVisible();
  await expect(page.getByTestId('merchant-cards-error')).toHaveCount(0);
  await card.click();
  await expect(page).toHaveURL(/card-detail\?address=0x/);
});
