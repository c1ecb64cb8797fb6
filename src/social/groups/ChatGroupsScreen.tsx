/*
 * Shows the user's groups or, when the route carries an id, the details of that one group; title
 * and back target follow the same id. Neither is drawn until the server has said that groups are
 * enabled, otherwise a note takes their place.
 */
import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { goBackOr } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { groupApi } from '@/services/api/groups';
import { LoadingPage } from '@/ui/LoadingPage';
import { NoteCard } from '@/ui/NoteCard';
import { TitledPage } from '@/ui/TitledPage';

import { GroupDetails } from './GroupDetails';
import { GroupList } from './GroupList';
import { groupReloads } from './groupReloads';
import { RetryButton } from './RetryButton';

/** The user's groups and invitations, or one group with its members. */
export function ChatGroupsScreen() {
  const { t } = useTranslation();
  const { id } = useTextParameters<'/chat-groups'>();
  // The key ties the content to the id, so another group, or the way back to the list, starts with
  // fresh state and asks for the capabilities again.
  return (
    <TitledPage
      title={t(id ? 'groups.settings' : 'groups.title')}
      onBack={() => goBackOr(id ? '/chat-groups' : '/(tabs)/messages')}
    >
      <Groups key={id} groupId={id} />
    </TitledPage>
  );
}

function Groups({ groupId }: { groupId?: string }) {
  const { t } = useTranslation();
  const offer = useLoaded(() => accepted(groupApi.capabilities()), [], groupReloads);
  if (offer.phase === 'loading') return <LoadingPage />;
  if (offer.phase === 'failed') return <RetryButton onPress={offer.refresh} />;
  if (!offer.data.enabled) return <NoteCard title={t('groups.unavailable')} />;
  return groupId ? <GroupDetails groupId={groupId} /> : <GroupList />;
}
