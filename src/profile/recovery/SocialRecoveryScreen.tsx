/*
 * The page for social recovery: it shows a waiting view, a retry view or the settings, depending
 * on the phase of the load. One hook holds the state and the actions, and the cards get that same
 * object, so a change made in one card shows in the others. The settings view adds just what
 * concerns the layout, namely scrolling to the form for a new contact.
 */
import { useRef, useState } from 'react';
import { KeyboardAvoidingView, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import type { RecoveryConfig } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { SubmitButton } from '@/ui/form/SubmitButton';
import { Pull } from '@/ui/Pull';
import { RetryPage } from '@/ui/RetryPage';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { AddContactCard } from './AddContactCard';
import { ContactsCard } from './ContactsCard';
import { RecoveryCard, RecoveryChip } from './RecoveryCard';
import { RecoveryOverview } from './RecoveryOverview';
import { ThresholdCard } from './ThresholdCard';
import { type SocialRecovery, useSocialRecovery } from './useSocialRecovery';

/** The people who together can give somebody their wallet back. */
export function SocialRecoveryScreen() {
  const { t } = useTranslation();
  // Called above the choice of phase, so the draft and the chosen threshold outlive `Settings` if
  // a load takes that view off the screen.
  const recovery = useSocialRecovery();
  // Its `refresh` is the hook's own version, which also drops a chosen threshold that wasn't
  // saved.
  const { loaded } = recovery;
  return (
    <TitledPage title={t('screens.socialRecovery')}>
      {loaded.phase === 'loading' && <Loading />}
      {loaded.phase === 'failed' && (
        <RetryPage message={t('common.error')} onRetry={loaded.refresh} />
      )}
      {loaded.phase === 'ready' && <Settings config={loaded.data} recovery={recovery} />}
    </TitledPage>
  );
}

function Loading() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID="consumer-recovery-loading-shell" aria-busy style={styles.loading}>
      <AppIcon name="safety" size={32} color={colors.accent} />
      <AppText preset="headline">{t('recovery.loadingTitle')}</AppText>
      <AppText preset="footnote" style={styles.loadingCopy}>
        {t('recovery.loadingCopy')}
      </AppText>
      <Spinner color={colors.accent} />
    </View>
  );
}

/**
 * `config` comes as a prop of its own because `loaded.data` is known to be there in the ready
 * phase, which the parent has already checked.
 */
function Settings({ config, recovery }: { config: RecoveryConfig; recovery: SocialRecovery }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const page = useRef<ScrollView>(null);
  // Distance of the form from the top of the scrolled content. `onLayout` measures against the
  // direct parent, so the wrapping view must stay a direct child of the `ScrollView`; inside
  // another view the number would no longer fit `scrollTo`.
  const [addCardTop, setAddCardTop] = useState(0);
  // Leaves 24 points of air above the form: a top of 600 scrolls to 576, while 10 would give -14
  // and is held at 0. Before the first layout it scrolls to the top.
  const showAddCard = () =>
    page.current?.scrollTo({ y: Math.max(0, addCardTop - 24), animated: true });

  // With "handled", a tap on a button works at once while the keyboard is open, instead of merely
  // closing it. The bottom padding is set after `content` and replaces its value, so the last card
  // clears the system bar.
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <ScrollView
        ref={page}
        keyboardShouldPersistTaps="handled"
        refreshControl={<Pull of={recovery.loaded} />}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
      >
        <RecoveryOverview config={config} threshold={recovery.threshold} />
        <ThresholdCard contactCount={config.contacts.length} recovery={recovery} />
        <ContactsCard contacts={config.contacts} recovery={recovery} onAdd={showAddCard} />
        <View onLayout={({ nativeEvent }) => setAddCardTop(nativeEvent.layout.y)}>
          <AddContactCard recovery={recovery} />
        </View>
        <SubmitButton
          label={t(recovery.isSaving ? 'recovery.savingSettings' : 'recovery.saveSettings')}
          isBusy={recovery.isSaving}
          onPress={recovery.save}
        />
        <RecoveryCard title={t('recovery.whatIsTitle')} text={t('recovery.whatIsText')}>
          <View style={styles.chips}>
            <RecoveryChip icon="safety" text={t('recovery.safetyTitle')} />
            <RecoveryChip icon="wallet" text={t('recovery.minContactsRequired')} />
          </View>
          <AppText preset="footnote">{t('recovery.safetyText')}</AppText>
        </RecoveryCard>
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1 },
  loading: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._2xl,
    gap: spacing.md,
  },
  loadingCopy: { color: colors.textMuted, textAlign: 'center' },
  content: { padding: spacing.lg, gap: spacing.lg },
  chips: { gap: spacing.sm },
}));
