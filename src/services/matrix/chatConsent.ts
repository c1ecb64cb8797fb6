import { plainStore } from '@/platform/plainStore';

/** One answer for the whole device. Nobody asks the question yet; the chat works either way. */
const KEY = 'chatPrivacyConsented';

export const hasChatConsent = async () => (await plainStore.getItem(KEY)) === 'true';
export const grantChatConsent = () => plainStore.setItem(KEY, 'true');
export const revokeChatConsent = () => plainStore.removeItem(KEY);
