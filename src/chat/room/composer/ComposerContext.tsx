/*
 * Holds the draft and the open panel of a room, and offers them with their actions to everything
 * inside the provider. Typing passes through `type`, which opens the mentions when an "@" was just
 * typed in a group; `endMentions` later puts the picked names at that place. `send` empties the
 * draft at once and, if the message fails before it was shown in the room, tries to give it back.
 */
import {
  createContext,
  type PropsWithChildren,
  type RefObject,
  useContext,
  useRef,
  useState,
} from 'react';
import { Keyboard, type TextInput } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ChatGroupMember } from '@/services/api/types';
import { type ChatMessage, sendText } from '@/services/matrix';

import { useRoom } from '../RoomContext';
import { containsBlockedContent } from './blockedWords';
import { findTypedAt, insertMentions, mentionedUserIds } from './mentions';

/** What is open below or above the text. */
type Panel = 'plus' | 'emoji' | 'mentions';

type Composer = {
  text: string;
  panel: Panel | null;
  replyTarget: ChatMessage | null;
  inputRef: RefObject<TextInput | null>;
  /** What the user did in the field. */
  type: (text: string) => void;
  addEmoji: (emoji: string) => void;
  togglePanel: (panel: Panel) => void;
  closePanels: () => void;
  /** Gives the picked members their place in the text. Without any, the "@" stays as it was typed. */
  endMentions: (members: ChatGroupMember[]) => void;
  replyTo: (message: ChatMessage | null) => void;
  send: () => void;
};

const ComposerContext = createContext<Composer | null>(null);

export function useComposer(): Composer {
  const composer = useContext(ComposerContext);
  if (!composer) throw new Error('There is no composer around this.');
  return composer;
}

/**
 * One state for all three, because sending clears them together and a failure restores them
 * together.
 */
type Draft = {
  text: string;
  replyTarget: ChatMessage | null;
  /** Names on the chat server of the people who were picked for this text. */
  picked: readonly string[];
};
const emptyDraft: Draft = { text: '', replyTarget: null, picked: [] };

/** Keeps what the user is writing, for as long as the room is open. */
export function ComposerProvider({ children }: PropsWithChildren) {
  const { t } = useTranslation();
  const { roomId, group, timeline, isReadOnly, showDialog, reportSendError } = useRoom();
  const inputRef = useRef<TextInput>(null);
  const [draft, setDraft] = useState(emptyDraft);
  const [panel, setPanel] = useState<Panel | null>(null);
  // Where the "@" was typed, kept until the picking ends. A ref will do, since nothing is drawn
  // from it.
  const mentionAt = useRef(0);

  const { text, replyTarget, picked } = draft;
  // Merges into the newest draft, so two changes before the next render don't undo each other.
  const change = (changes: Partial<Draft>) => setDraft((now) => ({ ...now, ...changes }));

  function openPanel(next: Panel) {
    setPanel(next);
    Keyboard.dismiss();
  }

  function send() {
    const body = text.trim();
    if (isReadOnly || !body) return;
    // Returns before the draft is cleared, so the refused text stays in the field to be changed.
    if (containsBlockedContent(body)) return showDialog('', t('chat.contentBlocked'));
    const { eventId, sender, kind } = replyTarget ?? {};
    const quoted = kind === 'image' ? t('chatx.imageMessage') : replyTarget?.body;
    const replyTo = eventId && sender ? { eventId, sender, body: quoted ?? '' } : undefined;
    let isInRoom = false;
    const sending = sendText(roomId, body, {
      mentionUserIds: mentionedUserIds(group, picked, body),
      replyTo,
      onShown: () => {
        isInRoom = true;
      },
    });
    setDraft(emptyDraft);
    // The mentions belonged to an "@" that has now left the field; the other panels stay open for
    // the next message.
    setPanel((now) => (now === 'mentions' ? null : now));

    sending
      .catch((error) => {
        reportSendError(error);
        if (isInRoom) return; // as a failed message, which can be sent again
        // A newer text or quote wins over the failed one. Otherwise `draft`, as it was when `send`
        // ran, returns with its quote and its picked members.
        setDraft((now) => (now.text || now.replyTarget ? now : draft));
      })
      .finally(timeline.refresh);
  }

  const composer: Composer = {
    ...{ text, panel, replyTarget, inputRef, send },
    replyTo: (message) => change({ replyTarget: message }),
    type(next) {
      const at = group ? findTypedAt(text, next) : null;
      change({ text: next });
      // Compared with null because 0 is a valid place: an "@" at the very start of the text.
      if (at !== null) {
        mentionAt.current = at;
        openPanel('mentions');
      } else if (panel === 'mentions') setPanel(null);
    },
    // Appends at the end of the text, wherever the cursor is.
    addEmoji: (emoji) => setDraft((now) => ({ ...now, text: now.text + emoji })),
    togglePanel: (wanted) => (panel === wanted ? setPanel(null) : openPanel(wanted)),
    closePanels: () => setPanel(null),
    endMentions(members) {
      const next = insertMentions(
        text,
        mentionAt.current,
        members.map(({ name }) => name),
      );
      // A member without a name on the chat server adds an empty list, which `flatMap` drops.
      const names = members.flatMap(({ matrixUserId }) => matrixUserId ?? []);
      if (next !== text) change({ text: next, picked: [...picked, ...names] });
      setPanel(null);
      inputRef.current?.focus();
    },
  };
  return <ComposerContext value={composer}>{children}</ComposerContext>;
}
