import {
  type MatrixClientBinding,
  sendContactCard,
  sendMerchantCard,
  sendText,
  sendTokenCard,
} from '@/services/matrix';

import { deepLinkFor, type ShareContent } from '../public/shareContent';

/** Puts the content into a chat room. A person's card is for friends; a group gets the link to their page. */
export function sendShared(
  roomId: string,
  content: ShareContent,
  { toGroup, binding }: { toGroup: boolean; binding: MatrixClientBinding },
): Promise<void> {
  const { kind, id, title, imageUrl } = content;
  if (kind === 'merchant') return sendMerchantCard(roomId, { id, name: title }, binding);
  if (kind === 'token') return sendTokenCard(roomId, { address: id, name: title }, { binding });
  if (kind === 'profile' && !toGroup) {
    const contact = { userId: id, nickname: title, avatarUrl: imageUrl ?? '' };
    return sendContactCard(roomId, contact, binding);
  }
  return sendText(roomId, deepLinkFor(content), { binding, isShared: true });
}
