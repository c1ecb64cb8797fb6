/*
 * Binds the notice channel to the personal one of the Matrix service.
 */
import { getPersonalNoticeChannel } from '@/services/matrix';

import { createNoticeChannel } from './createNoticeChannel';

export const noticeChannelOf = createNoticeChannel(getPersonalNoticeChannel);
