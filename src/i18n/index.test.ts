/*
 * Runs the i18n instance through language changes, saved choices, merged texts and a failed load.
 * The tests share that instance and the storage: after each one the stored choice is cleared and
 * English is current again, while loaded dictionaries and merged texts stay.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';

import i18n, { changeLanguage, loadSavedLanguage, t } from '.';
import { dictionaryLoaders } from './dictionaries';
import { labelled } from './labelled';

afterEach(async () => {
  await AsyncStorage.clear();
  await i18n.changeLanguage('en');
});

test('the chosen language comes back at the next start', async () => {
  await changeLanguage('zh-TW');
  // Goes past the storing `changeLanguage`, so "zh-TW" stays the saved choice while English is
  // current.
  await i18n.changeLanguage('en');
  await loadSavedLanguage();
  expect(t('tabs.wallet')).toBe('錢包');
});

test('without a choice, and with one that has no texts, the app speaks English', async () => {
  await loadSavedLanguage();
  expect(t('tabs.wallet')).toBe('Wallet');
  await AsyncStorage.setItem('app_language', 'zh-CN');
  await loadSavedLanguage();
  // The tag is kept although it has no loader: its dictionary is empty, and lookups fall through
  // to English.
  expect(i18n.language).toBe('zh-CN');
  expect(t('tabs.wallet')).toBe('Wallet');
});

test('a text merged into one language never shows in another', async () => {
  await changeLanguage('zh');
  i18n.addResourceBundle('zh', 'translation', { businessType: { kiosk: '小店' } }, true, true);
  expect(t('businessType.kiosk', { defaultValue: 'kiosk' })).toBe('小店');
  await changeLanguage('zh-TW');
  expect(t('businessType.kiosk', { defaultValue: 'kiosk' })).toBe('kiosk');
});

test('values are shown as typed, whatever they hold', () => {
  const nickname = '<b>{{amount}} $t(tabs.wallet) & "co"</b>';
  i18n.addResourceBundle(
    'en',
    'translation',
    { probe: { hi: 'Hi {{nickname}}, {{amount}}' } },
    true,
  );
  // The 3 fills only the sentence's own placeholder; the one inside the nickname stays as typed.
  expect(t('probe.hi', { defaultValue: '', nickname, amount: 3 })).toBe(`Hi ${nickname}, 3`);
  expect(t('probe.none', { defaultValue: nickname, amount: 3 })).toBe(nickname);
});

test('one sentence serves every count, in Chinese too', async () => {
  await changeLanguage('zh');
  i18n.addResourceBundle('zh', 'translation', { probe: { items: '{{count}} 件' } }, true);
  expect(t('probe.items', { defaultValue: '', count: 1 })).toBe('1 件');
});

test('a count picks no other text that looks like a plural', () => {
  // With "_" as the plural separator, a count of 2 would look for "service_other".
  expect(t('businessType.service', { defaultValue: 'Service', count: 2 })).toBe('Service');
});

test('a language whose file did not arrive is asked for again', async () => {
  const load = jest.spyOn(dictionaryLoaders, 'fr');
  load.mockRejectedValueOnce(new Error('offline'));
  await changeLanguage('fr');
  expect(t('tabs.wallet')).toBe('Wallet');
  // French is already current, but its texts are missing, and that alone makes this call load them
  // again.
  await loadSavedLanguage(); // as the next page does
  expect(t('tabs.wallet')).toBe('Portefeuille');
  load.mockRestore();
});

test('no French line begins with a mark of the sentence before it', async () => {
  await changeLanguage('fr');
  const texts = JSON.stringify(i18n.getResourceBundle('fr', 'translation'));
  expect(texts).not.toMatch(/ [:;!?»]|« /);
  expect(t('auth.forgotPassword')).toBe('Mot de passe oublié\u00a0?');
  expect(labelled('Nom', 'Ada')).toBe('Nom\u00a0: Ada');
});
