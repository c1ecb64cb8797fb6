/*
 * Turns a fixed table of settings into two groups of switches. A switch shows what `settings`
 * holds and reports its new value through `onChange`, so it depends on the parent to pass the
 * changed settings back.
 */
import type { ReactNode } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import type { LedgerSettings } from '@/services/api/types';
import { ListRow, ThemedListGroup } from '@/ui/ListGroup';

/**
 * Narrows the settings to the keys that begin with `findBy` or `addBy`, so a misspelt field in the
 * table fails the type check.
 */
type SwitchField = Extract<keyof LedgerSettings, `findBy${string}` | `addBy${string}`>;

/**
 * The order here is the order on the screen, and the first group carries the header action.
 */
const groups: { testID: string; header: TextKey; rows: [SwitchField, TextKey][] }[] = [
  {
    testID: 'perm-group-find',
    header: 'ledger.permFindSection',
    rows: [
      ['findById', 'ledger.permFindById'],
      ['findByName', 'ledger.permFindByName'],
      ['findByEmail', 'ledger.permFindByEmail'],
    ],
  },
  {
    testID: 'perm-group-add',
    header: 'ledger.permAddSection',
    rows: [
      ['addByQr', 'ledger.permAddByQr'],
      ['addByCard', 'ledger.permAddByCard'],
      ['addByLedger', 'ledger.permAddByLedger'],
      ['addByGroup', 'ledger.permAddByGroup'],
      ['addByOther', 'ledger.permAddByOther'],
    ],
  },
];

type Props = {
  settings: LedgerSettings;
  onChange: (changes: Partial<LedgerSettings>) => void;
  /** Stands at the end of the first header. */
  headerAction: ReactNode;
};

/** How others find the person, and in which ways they may ask to be friends. */
export function ContactGroups({ settings, onChange, headerAction }: Props) {
  const { t } = useTranslation();
  return groups.map(({ testID, header, rows }, index) => (
    <ThemedListGroup
      key={testID}
      testID={testID}
      header={t(header)}
      headerAction={index === 0 && headerAction}
    >
      {rows.map(([field, title]) => (
        <ListRow
          key={field}
          testID={`perm-${field}`}
          title={t(title)}
          accessory={{
            kind: 'switch',
            testID: `perm-switch-${field}`,
            value: Boolean(settings[field]),
            // Reports one field, such as `{ findById: false }`. A setting that is missing shows as
            // off until then.
            onChange: (value) => onChange({ [field]: value }),
          }}
        />
      ))}
    </ThemedListGroup>
  ));
}
