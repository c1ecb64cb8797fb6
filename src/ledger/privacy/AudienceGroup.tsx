/*
 * Lists three audience settings, with the current choice at the end of each row. A press opens a
 * dialog with the three audiences, and picking one reports a change of that single field through
 * `onChange`. The component stores no choice itself: the row shows a new value once the parent
 * passes changed `settings`.
 */
import type { ReactNode } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import type { CardVisibility, LedgerSettings } from '@/services/api/types';
import AppDialog from '@/ui/AppDialog';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';
import { useDialog } from '@/ui/useDialog';

type AudienceRow = {
  field: 'feedCard' | 'traceCard' | 'favoriteCard';
  title: TextKey;
  notes: TextKey[];
  audiences: Record<CardVisibility, TextKey>;
  /** What the server does where it has stored nothing. */
  fallback: CardVisibility;
};

/**
 * Posts and tabs word ALL and FRIENDS differently but share the text for SELF.
 */
const ofPosts: AudienceRow['audiences'] = {
  ALL: 'ledger.visPublic',
  FRIENDS: 'ledger.visFriends',
  SELF: 'ledger.permSelf',
};
const ofTabs: AudienceRow['audiences'] = {
  ALL: 'ledger.permAll',
  FRIENDS: 'ledger.permFriends',
  SELF: 'ledger.permSelf',
};

/**
 * The `field` is the key in the settings, the React key and part of the test ID. A fallback is
 * merely displayed when the stored value has no label; it is not written back.
 */
const rows: AudienceRow[] = [
  {
    field: 'feedCard',
    title: 'ledger.permDefaultPostVis',
    notes: ['ledger.permDefaultPostHint'],
    audiences: ofPosts,
    fallback: 'FRIENDS',
  },
  {
    field: 'traceCard',
    title: 'ledger.permAssetCard',
    notes: ['ledger.permAssetCardHint', 'ledger.permTabScopeAppliesToFeed'],
    audiences: ofTabs,
    fallback: 'SELF',
  },
  {
    field: 'favoriteCard',
    title: 'ledger.permFavoriteCard',
    notes: ['ledger.permTabScopeAppliesToFeed'],
    audiences: ofTabs,
    fallback: 'SELF',
  },
];

type Props = {
  settings: LedgerSettings;
  onChange: (changes: Partial<LedgerSettings>) => void;
  headerAction: ReactNode;
};

/** Who sees new posts and the tabs of the person's Ledger. */
export function AudienceGroup({ settings, onChange, headerAction }: Props) {
  const { t } = useTranslation();
  const { show, dialogProps } = useDialog();

  function choose({ field, title, audiences }: AudienceRow) {
    // This fixes the order of the choices, from the widest audience to the narrowest.
    const choices = (['ALL', 'FRIENDS', 'SELF'] as const).map((audience) => ({
      text: t(audiences[audience]),
      // The computed key makes the change hold one field: picking FRIENDS in the first row reports
      // `{ feedCard: 'FRIENDS' }`.
      onPress: () => onChange({ [field]: audience }),
    }));
    // Cancel has no handler, so it changes nothing.
    show(t(title), '', [...choices, { text: t('common.cancel'), style: 'cancel' }]);
  }

  return (
    <>
      <ThemedListGroup
        testID="perm-group-cards"
        header={t('ledger.permCardsSection')}
        headerAction={headerAction}
      >
        {rows.map((row) => (
          <ListRow
            key={row.field}
            testID={`perm-${row.field}`}
            title={t(row.title)}
            subtitle={row.notes.map((note) => t(note)).join('\n')}
            accessory={{
              kind: 'detail',
              value: t(row.audiences[settings[row.field]] ?? row.audiences[row.fallback]),
            }}
            onPress={() => choose(row)}
          />
        ))}
      </ThemedListGroup>
      <AppDialog {...dialogProps} />
    </>
  );
}
