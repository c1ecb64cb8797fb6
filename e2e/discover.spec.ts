/*
 * Searches the Discover page for Tokens and merchants, and follows its cards to the pages behind
 * them. The first test keeps one search field through several words and categories, so each step
 * starts from what the last one left there. A failed search has to offer a retry, while one that
 * finds nothing says so.
 */
import { expect, test } from './fixtures';

test('the Discover page finds Tokens and merchants, and a failed search is no empty one', async ({
  page,
  signIn,
  bend,
}) => {
  await signIn('alice');
  await page.getByText('Discover', { exact: true }).click();
  const search = page.getByTestId('home-search-input');
  const tokens = page.getByTestId(/^discover-asset-0x/);
  await expect(search).not.toBeFocused();
  await page.getByTestId('home-search-icon').click();
  await expect(search).toBeFocused();

  // Fails one search only. The retry then sends the same word again, and it finds one Token.
  await bend('POST', 'rules', { match: { path: '/discover/tokens' }, answer: { status: 500 } });
  await search.fill('espresso');
  await expect(page.getByTestId('discover-search-retry')).toBeVisible();
  await expect(page.getByText('Search assets and issuers')).toHaveCount(0);
  await page.getByTestId('discover-search-retry').click();
  await expect(tokens).toHaveCount(1);

  await search.fill('nobody sells this');
  await expect(page.getByText('No results found')).toBeVisible();
  await search.fill('c');
  await page.getByTestId('discover-category-issuers').click();
  await expect(page.getByText('City Books')).toBeVisible();
  // Only some letters lead anywhere, and they look like it.
  const colorOf = (letter: string) =>
    page
      .getByTestId(`home-merchants-alpha-${letter}`)
      .getByText(letter)
      .evaluate((text) => getComputedStyle(text).color);
  // The two colours are compared with each other, not with fixed values, so a change of theme
  // doesn't break this.
  expect(await colorOf('N')).not.toBe(await colorOf('B'));

  // The search for "c" would otherwise still be in force when the category changes.
  await search.fill('');
  await page.getByTestId('discover-category-transactions').click();
  await page
    .getByTestId(/^discover-transaction-/)
    .first()
    .click();
  await expect(page.getByText('Current wallet')).toBeVisible();
});

test('a recommended Token opens from its card, and its merchant from the picture', async ({
  page,
  signIn,
}) => {
  await signIn('alice');
  await page.getByText('Discover', { exact: true }).click();
  await page.getByTestId('discover-category-explore').click();
  const card = page.getByTestId(/^discover-recommendation-/).first();
  await expect(card).toBeVisible();
  await card.click();
  await expect(page).toHaveURL(/card-detail\?address=/);
  // The card has led away from the page, and the picture can only be clicked back there.
  await page.goBack();
  await page
    .getByTestId(/^discover-issuer-/)
    .first()
    .click();
  await expect(page).toHaveURL(/merchant-detail\?id=/);
});
