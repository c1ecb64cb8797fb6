import { useLoaded } from '@/loading/useLoaded';
import { authStore } from '@/session';

/** For whom the timeline is shown. */
export type Viewer = {
  userId: string;
  /** Names what this person keeps on this device. */
  storageId: string;
};

async function readViewer(): Promise<Viewer> {
  const user = await authStore.getAuthUser();
  if (!user) throw new Error('Nobody is signed in');
  return { userId: user.id, storageId: user.publicId || user.id };
}

export const useViewer = () => useLoaded(readViewer, []);
