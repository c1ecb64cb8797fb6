import { router } from 'expo-router';
import { useEffect, useState } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { useTextParameters } from '@/platform/useTextParameters';
import { answered } from '@/services/api/answered';
import { getLedgerPost } from '@/services/api/ledger';
import { authStore } from '@/session';

import { type Draft, draftOfPost, emptyDraft } from './draft/draft';
import { readRouteDraft } from './draft/readRouteDraft';
import { Editor } from './Editor';
import { createAuthor } from './publish/createAuthor';
import { createPostSender } from './publish/createPostSender';

/** Writes a post, or edits one of the user's own. */
export function LedgerComposeScreen() {
  const parameters = useTextParameters<'/ledger-compose'>();
  const { editPostId } = parameters;
  const [opening] = useState(() => readRouteDraft(parameters));
  const [starts, setStarts] = useState(0);

  // The screen is mounted anew for another account, which must not find what this one began with.
  useEffect(() => router.setParams(withoutDraft), []);

  return (
    <Page
      key={`${starts} ${editPostId}`}
      editPostId={editPostId}
      initial={starts === 0 ? opening : emptyDraft}
      onStartOver={() => setStarts((count) => count + 1)}
    />
  );
}

const withoutDraft = {
  prefill: undefined,
  entityKind: undefined,
  entityId: undefined,
  entityTitle: undefined,
  entityImageUrl: undefined,
  entityDescription: undefined,
  entityStats: undefined,
};

type Props = { editPostId?: string; initial: Draft; onStartOver: () => void };

function Page({ editPostId, initial, onStartOver }: Props) {
  const loaded = useLoaded(() => prepare(editPostId), [editPostId]);
  const { post, author, sendPost } = loaded.phase === 'ready' ? loaded.data : nothingYet;
  return (
    <Editor
      key={String(loaded.phase === 'ready')} // from here on it holds what somebody writes
      phase={loaded.phase}
      isEdit={editPostId !== undefined}
      author={author}
      sendPost={sendPost}
      initial={post ? draftOfPost(post) : initial}
      onRetry={loaded.refresh}
      onStartOver={onStartOver}
    />
  );
}

const tooEarly = () => Promise.reject(new Error('Too early'));
const nothingYet = { post: null, author: tooEarly, sendPost: tooEarly };

/** What has to be there before somebody can write: their account, and the post that they edit. */
async function prepare(postId?: string) {
  const author = createAuthor();
  const user = await authStore.getAuthUser();
  if (!user) throw new Error('Nobody is signed in');
  const post = postId ? await answered(getLedgerPost(postId)) : null;
  if (post && (!post.isMine || post.userId !== user.id)) {
    throw new Error('This post is somebody else’s');
  }
  return { post, author, sendPost: createPostSender(user.id, author, post) };
}
