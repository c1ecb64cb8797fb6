/*
 * Watches two unread counts on a bare page: they fall as soon as everything personal is read, then
 * the personal summary is made to fail in two ways to see which of them keeps the last count.
 */
import { APP_WITH_TEST_PAGES, expect, test } from './fixtures';

test.use({ appDir: APP_WITH_TEST_PAGES });

test('the counts of new notices follow a reading at once, and outlast a lost answer only', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await page.goto('/notice-counts');
  const personal = page.getByTestId('personal');
  const consumer = page.getByTestId('consumer');
  await expect(personal).toHaveText(/^[1-9]/);
  await expect(consumer).toHaveText(/^[1-9]/);
  // The consumer count includes the personal one, so the difference must remain: with 5 and 2,
  // reading everything personal leaves 3 and 0.
  const before = Number(await consumer.textContent()) - Number(await personal.textContent());
  await page.getByRole('button', { name: 'Read everything' }).click();
  await expect(personal).toHaveText('0');
  await expect(consumer).toHaveText(String(before));

  const path = '/wallet-notices/personal/summary';
  const lookAgain = async (answer: unknown) => {
    await bend('POST', 'rules', { match: { path }, answer });
    // Waiting for the other summary, which is not bent, marks the end of a round even when the
    // personal answer is dropped.
    const asked = page.waitForResponse((response) => response.url().includes('consumer/summary'));
    await page.getByRole('button', { name: 'Look again' }).click();
    await asked;
  };
  await lookAgain('drop');
  await expect(personal).toHaveText('0');
  // Status 200 with a code other than 0 is an answer, and a refusal, so the count becomes unknown;
  // the dropped one before left it at 0.
  await lookAgain({ status: 200, code: 7, message: 'Not now' });
  await expect(personal).toHaveText('?');
});
