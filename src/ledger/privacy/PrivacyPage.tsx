/*
 * Shows the viewer's Ledger privacy settings as three screens that share one page and differ only
 * in the mode they pass. The settings hook loads and saves; its phase decides whether the page
 * holds a spinner, a retry line or the switches. A save that fails leaves the phase at ready, so
 * the switches stay on the page with the error card beneath them.
 */
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { LoadingPage } from '@/ui/LoadingPage';
import { PressToRetry } from '@/ui/PressToRetry';
import { SavingNote } from '@/ui/SavingNote';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { AudienceGroup } from './AudienceGroup';
import { ContactGroups } from './ContactGroups';
import { useLedgerPrivacySettings } from './useLedgerPrivacySettings';

/**
 * The mode goes into the page's testID and picks the title and the group of switches; it does not
 * change what is loaded.
 */
type Props = { mode: 'overview' | 'scope' | 'add' };

export const LedgerPrivacyScreen = () => <PrivacyPage mode="overview" />;
export const LedgerFeedScopeScreen = () => <PrivacyPage mode="scope" />;
export const LedgerAddMethodsScreen = () => <PrivacyPage mode="add" />;

function PrivacyPage({ mode }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const settings = useLedgerPrivacySettings();
  // Only 'add' has its own group and title. 'overview' and 'scope' both get AudienceGroup under
  // the same title, so their testID alone tells them apart.
  const Groups = mode === 'add' ? ContactGroups : AudienceGroup;
  return (
    <TitledPage
      testID={`ledger-privacy-${mode}`}
      material="chrome"
      title={t(mode === 'add' ? 'ledger.permAddMethodsTitle' : 'ledger.permPageTitle')}
    >
      {settings.phase === 'loading' && <LoadingPage />}
      {settings.phase === 'failed' && (
        <PressToRetry
          testID="ledger-privacy-retry"
          message={t('ledger.permLoadFailedRetry')}
          onRetry={settings.refresh}
        />
      )}
      {settings.phase === 'ready' && (
        <>
          <ScrollView contentContainerStyle={{ paddingBottom: bottom + 24 }}>
            <Groups
              settings={settings.data}
              onChange={settings.change}
              headerAction={settings.isSaving && <SavingNote testID="ledger-privacy-saving" />}
            />
          </ScrollView>
          {/* Below the list: above it, it would push another switch under the finger. */}
          {settings.hasFailedToSave && (
            <FeedbackCard
              testID="ledger-privacy-save-error"
              feedback={{ tone: 'error', message: t('ledger.permSaveFailed') }}
              style={[styles.failure, { paddingBottom: bottom + 12 }]}
            />
          )}
        </>
      )}
    </TitledPage>
  );
}

/**
 * The bottom padding is missing here because it depends on the safe area: the page adds it inline,
 * bottom + 12.
 */
const useStyles = themedStyles(({ spacing }) => ({
  failure: { paddingTop: spacing.sm, paddingHorizontal: spacing.lg },
}));
