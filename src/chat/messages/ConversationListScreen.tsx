import { useEffect, useState } from 'react';

import { subscribeClientReset } from '@/services/matrix';

import { Conversations } from './Conversations';

/** The Messages tab. It starts over with each chat client: what it showed came from the one before. */
export function ConversationListScreen() {
  const [resets, setResets] = useState(0);
  useEffect(() => subscribeClientReset(() => setResets((count) => count + 1)), []);
  return <Conversations key={resets} />;
}
