/*
 * Holds everything the recovery page shows and does: the loaded settings, the chosen threshold,
 * the draft of a contact, the contact about to be removed and the last feedback. Loads and changes
 * pass through one queue, and each good answer is kept in a ref that the next job in the queue can
 * read. Changes share one runner, which puts the answer on the screen or reports the failure.
 * After a failure with an unknown outcome the settings are read again.
 */
import { useRef, useState } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { answered } from '@/services/api/answered';
import { apiError, isOutcomeUnknown } from '@/services/api/apiError';
import {
  addRecoveryContact,
  getRecoveryConfig,
  removeRecoveryContact,
  setupRecovery,
} from '@/services/api/recovery';
import type { ApiEnvelope, RecoveryConfig } from '@/services/api/types';
import { accountWrites } from '@/session/accountWrites';
import type { Feedback } from '@/ui/form/FeedbackCard';

import {
  findContactFault,
  findSettingsFault,
  lowerThreshold,
  MIN_THRESHOLD,
  raiseThreshold,
} from './recoveryRules';

export type RecoveryContact = RecoveryConfig['contacts'][number];

const noContact = { address: '', nickname: '' };

/**
 * Each answer holds all settings, so loads and changes go out one after another: otherwise a save could
 * drop a contact that was just added.
 */
export function useSocialRecovery() {
  const { t } = useTranslation();
  /** None after a lost answer: what it was about may have been done. */
  const latest = useRef<RecoveryConfig>(undefined);
  // The ref is written inside the queued job, so it is up to date before the next job starts.
  // State would reach that job too late, as its closure was made in an earlier render.
  const inTurn = (ask: () => Promise<ApiEnvelope<RecoveryConfig>>) =>
    accountWrites.enqueue(async () => {
      try {
        latest.current = await answered(ask());
        return latest.current;
      } catch (error) {
        // A clear refusal changed nothing, so the settings known before still hold. After a lost
        // answer they may be outdated, and the next save has to read them anew.
        if (isOutcomeUnknown(error)) latest.current = undefined;
        throw error;
      }
    });

  // Undefined until somebody uses the stepper; up to then the server's number shows.
  const [chosenThreshold, chooseThreshold] = useState<number>();
  // Nobody waits for it once the account has left.
  const loaded = useLoaded(async () => (await inTurn(getRecoveryConfig))!, []);
  const config = loaded.phase === 'ready' ? loaded.data : undefined;
  // `||` turns a threshold of 0 from the server into 2, while `??` lets any chosen number win.
  const threshold = chosenThreshold ?? (config?.threshold || MIN_THRESHOLD);
  const contactCount = config?.contacts.length ?? 0;

  const [draft, setDraft] = useState(noContact);
  const [leaving, setLeaving] = useState<RecoveryContact>();
  const [feedback, setFeedback] = useState<Feedback>();
  // One action for each kind of change, so that just the button concerned looks busy.
  const [adding, removing, saving] = [useAction(), useAction(), useAction()];

  type Change = {
    title: TextKey;
    ask: () => Promise<ApiEnvelope<RecoveryConfig>>;
    done: TextKey;
    failed: TextKey;
    onDone?: () => void;
  };
  // Old feedback goes first, so that it can't be taken for the result of the new request.
  function run(action: typeof adding, { title, ask, done, failed, onDone }: Change) {
    const say = (tone: Feedback['tone'], message: string) =>
      setFeedback({ tone, title: t(title), message });
    setFeedback(undefined);
    void action.run(
      () => inTurn(ask),
      () => {
        // Reads the ref, not this request's own answer. If it has been cleared meanwhile, what is
        // on the screen stays.
        loaded.update((shown) => latest.current ?? shown);
        onDone?.();
        say('success', t(done));
      },
      (error) => {
        say('error', wordsOf(error) || t(failed));
        // The change may have been made after all. `reload` is the loader's own, so a chosen
        // threshold survives it.
        if (isOutcomeUnknown(error)) void loaded.reload();
      },
    );
  }

  return {
    loaded: {
      ...loaded,
      // Asking for fresh settings also gives up an unsaved threshold, which would otherwise hide
      // the server's.
      refresh() {
        chooseThreshold(undefined);
        return loaded.refresh();
      },
    },
    threshold,
    draft,
    leaving,
    feedback,
    isAdding: adding.isBusy,
    isRemoving: removing.isBusy,
    isSaving: saving.isBusy,
    raise: () => chooseThreshold(raiseThreshold(threshold, contactCount)),
    lower: () => chooseThreshold(lowerThreshold(threshold)),

    change(changes: Partial<typeof noContact>) {
      setFeedback(undefined);
      setDraft((others) => ({ ...others, ...changes }));
    },

    // A fault ends here with feedback, before anything enters the queue.
    add() {
      const address = draft.address.trim();
      const nickname = draft.nickname.trim();
      const fault = findContactFault(address, nickname);
      if (fault) {
        return setFeedback({
          tone: 'error',
          title: t('recovery.addContact'),
          message: t(fault),
        });
      }
      run(adding, {
        title: 'recovery.addContact',
        ask: () => addRecoveryContact(address, nickname),
        done: 'recovery.contactAdded',
        failed: 'recovery.addContactFailed',
        // Runs on success alone; after a failure the typed texts remain for another try.
        onDone: () => setDraft(noContact),
      });
    },

    // Undefined calls the removal off and leaves the feedback as it is.
    askToRemove(contact: RecoveryContact | undefined) {
      if (contact) setFeedback(undefined);
      setLeaving(contact);
    },
    remove() {
      if (!leaving) return;
      run(removing, {
        title: 'recovery.confirmDelete',
        ask: () => removeRecoveryContact(leaving.address),
        done: 'recovery.contactRemoved',
        failed: 'recovery.removeContactFailed',
        // After a failure the contact stays chosen, so `remove` can be called again.
        onDone: () => setLeaving(undefined),
      });
    },

    save: () =>
      run(saving, {
        title: 'recovery.saveSettings',
        // The threshold is the one shown when save was pressed, but the contacts are read when the
        // job's turn comes. A contact added by an earlier job is therefore sent along.
        async ask() {
          // As they are when its turn has come.
          const { contacts } = latest.current ?? (await answered(getRecoveryConfig()));
          const count = contacts.length;
          const fault = findSettingsFault(threshold, count);
          // The status 400 marks this as a clear refusal. Without a status it would count as an
          // unknown outcome, clearing the ref and causing a reload.
          if (fault) throw apiError(t(fault, { count }), 'RECOVERY_SETTINGS_INCOMPLETE', 400);
          return setupRecovery(
            contacts.map(({ address, nickname }) => ({ address, nickname })),
            threshold,
          );
        },
        done: 'recovery.settingsSaved',
        failed: 'recovery.saveSettingsFailed',
      }),
  };
}

/**
 * Derived from the hook, so the cards' props follow whatever it returns.
 */
export type SocialRecovery = ReturnType<typeof useSocialRecovery>;
