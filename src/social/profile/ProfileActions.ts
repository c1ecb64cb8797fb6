import type { ChatUserProfile } from '@/services/api/types';

import type { usePeopleDialog } from '../usePeopleDialog';

/** What each part of the page gets that changes something about the person. */
export type ProfileActions = {
  profile: ChatUserProfile;
  dialog: ReturnType<typeof usePeopleDialog>;
  /** Reads the profile again, after the server has changed it or may have. */
  onChanged: () => Promise<void>;
};
