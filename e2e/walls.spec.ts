/*
 * Removes a field that a page needs from the sandbox's answers and checks that only this page
 * fails to draw. The other tabs must keep working, and the failed page must recover through its
 * retry button once the field is back. The same is done for a tab and for a page opened from one.
 */
import { expect, tabs, test } from './fixtures';

test('a page that can not be drawn leaves the others, and is whole with another try', async ({
  page,
  startAs,
  bend,
  drawingFaults,
}) => {
  const message = page.getByRole('alert').getByText('Could not load this page.');
  const retry = page.getByRole('button', { name: 'Try again' });
  const shop = page.getByRole('heading', { name: 'Corner Cafe', exact: true });
  const tab = (name: string) => tabs(page).getByRole('tab', { name, exact: true });
  async function takeOut(path: string, field: string) {
    const patch = [{ path: field, remove: true }];
    // The rule outlasts the retry and ends when the returned function deletes it by its id, so a
    // test decides itself when the data is whole again.
    const { id } = await bend<{ id: string }>('POST', 'rules', {
      match: { path },
      times: 0,
      patch,
    });
    return () => bend('DELETE', `rules/${id}`);
  }
  await startAs('alice');

  const putBackIssuer = await takeOut('/consumer/assets', 'data.0.merchant');
  await page.goto('/');
  await expect(message).toBeFocused();
  await retry.click();
  // The field is still missing, so the retry fails as well, and the message must take the focus
  // again.
  await expect(message).toBeFocused();
  await tab('Me').click();
  const cards = page.getByTestId('profile-memberships');
  await expect(cards).toBeVisible();
  await tab('Wallet').click();
  await putBackIssuer();
  await retry.click();
  await expect(page.getByText('Corner Cafe').first()).toBeVisible();

  const putBackShop = await takeOut('/memberships/*', 'data.0.merchant');
  await tab('Me').click();
  await cards.click();
  await expect(message).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(message).toHaveCount(0);
  await cards.click();
  await expect(message).toBeVisible();
  await putBackShop();
  await retry.click();
  await expect(shop).toBeVisible();
  await expect(message).toHaveCount(0);

  // Two faults from the wallet, at first sight and after the futile retry, and two from the
  // memberships, which were opened twice while broken.
  expect(drawingFaults).toHaveLength(4);
});
