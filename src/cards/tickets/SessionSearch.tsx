import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { FormField } from '@/ui/form/FormField';
import { themedStyles } from '@/ui/theme';

import { SessionCard } from './SessionCard';
import { TicketButton } from './TicketButton';
import type { TicketPage } from './useEventTickets';

/** A session code is a UUID. */
const CODE_LENGTH = 36;

type Props = { page: TicketPage; invitedSessionId?: string };

/** Finds an event by the code that somebody has passed on, and shows what can be had there. */
export function SessionSearch({ page, invitedSessionId = '' }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [code, setCode] = useState(invitedSessionId);
  const canFind = page.canAsk && code.trim() !== '';
  const find = () => canFind && void page.find(code);
  return (
    <View style={styles.section}>
      <FormField
        testID="event-tickets-code"
        label={t('eventTickets.claimCode')}
        placeholder={t('eventTickets.claimCode')}
        autoCapitalize="none"
        autoCorrect={false}
        enterKeyHint="search"
        isBusy={page.isBusy}
        value={code}
        onChangeText={(typed) => {
          // Not by `maxLength`: it would cut the end of a code that was copied with the space before it.
          setCode(typed.trimStart().slice(0, CODE_LENGTH));
          page.forgetSession();
        }}
        onSubmitEditing={find}
      />
      <TicketButton label={t('eventTickets.find')} disabled={!canFind} onPress={find} />
      {page.session && <SessionCard session={page.session} page={page} />}
    </View>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  section: { padding: spacing.lg, paddingBottom: spacing.sm, gap: spacing.md },
}));
