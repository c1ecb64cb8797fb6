/*
 * Drives the labels from a faked server answer through the dictionaries and the local store. The
 * module keeps its labels and the time of its last good answer between tests, so each refresh that
 * should reach the server needs the clock moved on first.
 */
import { plainStore } from '@/platform/plainStore';

import i18n, { t } from '.';
import { applyCachedBusinessTypeLabels, refreshBusinessTypeLabels } from './businessTypeLabels';

jest.mock('@/environment', () => ({ getApiBaseUrl: () => 'https://api.example/api/v1' }));

const label = (type: string) => t(`businessType.${type}`, { defaultValue: type });
const answerWith = (body: unknown, ok = true) => {
  jest.spyOn(globalThis, 'fetch').mockResolvedValue({ ok, json: async () => body } as Response);
};

const now = jest.spyOn(Date, 'now');
function refreshAnHourLater() {
  // The clock is read before it is set, so this adds an hour to the current reading. That equals
  // the repeat interval, which no longer counts as too soon.
  now.mockReturnValue(Date.now() + 60 * 60_000);
  return refreshBusinessTypeLabels();
}

test('labels of the server show in each language, also in one that loads later', async () => {
  answerWith({
    code: 0,
    data: {
      labels: { en: { kiosk: 'Kiosk', food: '  ' }, fr: { kiosk: 'Kiosque' }, ja: { kiosk: 'x' } },
    },
  });
  await refreshAnHourLater();
  expect(label('kiosk')).toBe('Kiosk');
  // A blank label is filtered out, so the default value shows instead.
  expect(label('food')).toBe('food');
  await i18n.changeLanguage('fr');
  expect(label('kiosk')).toBe('Kiosque');
  await i18n.changeLanguage('en');
});

test('labels that are shown already draw nothing again', async () => {
  answerWith({ code: 0, data: { labels: { en: { stand: 'Stand' } } } });
  await refreshAnHourLater();
  const drawn = jest.fn();
  // The server is asked again, but equal labels return before `addResourceBundle`, the call that
  // would raise this event.
  i18n.store.on('added', drawn);
  await refreshAnHourLater();
  expect(drawn).not.toHaveBeenCalled();

  jest.mocked(fetch).mockClear();
  await refreshBusinessTypeLabels(); // so soon, nobody is asked
  expect(fetch).not.toHaveBeenCalled();
});

test('the last good answer serves the next start, whatever comes after it', async () => {
  answerWith({ code: 0, data: { labels: { en: { stall: 'Stall' } } } });
  await refreshAnHourLater();
  // A code other than 0 returns before the labels are merged or stored, so the cache still holds
  // `Stall`.
  answerWith({ code: 1, data: { labels: { en: { stall: 'Wrong' } } } });
  await refreshAnHourLater();
  // Puts a different label on show; otherwise `Stall` would still be there from the first refresh
  // and the cache would prove nothing.
  i18n.addResourceBundle('en', 'translation', { businessType: { stall: 'Old' } }, true, true);
  await applyCachedBusinessTypeLabels();
  expect(label('stall')).toBe('Stall');
  await plainStore.setItem('business_type_labels_v1', '{broken');
  await expect(applyCachedBusinessTypeLabels()).resolves.toBeUndefined();
});
