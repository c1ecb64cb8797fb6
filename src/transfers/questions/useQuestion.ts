/*
 * Gives a component its own question, open to asking only while its screen has focus; losing focus
 * answers no.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useState, useSyncExternalStore } from 'react';

import { createQuestion } from './createQuestion';

export function useQuestion<Subject>() {
  const [question] = useState(createQuestion<Subject>);
  useFocusEffect(useCallback(() => question.start(), [question]));
  const asked = useSyncExternalStore(question.subscribe, question.getSnapshot);
  return {
    ask: question.ask,
    isOpen: question.isOpen,
    cancel: question.cancel,
    /** What is asked about; null while nothing is. */
    subject: asked?.subject ?? null,
    // Bound to the question of this render, so a late press cannot answer a newer one.
    agree: () => question.answer(asked, true),
    decline: () => question.answer(asked, false),
  };
}
