/*
 * Runs createRoomTimeline against a fake chat server held in memory. setUp builds the fake, and
 * its helpers change the state first and then notify, as the timeline reads the messages at once
 * when told. A test follows the room, waits with settle until the loading is through, then
 * compares the phase and the message ids that shown gives.
 */
import type { ChatMessage } from '@/services/matrix';
import { createSignal } from '@/store/createSignal';

import { createRoomTimeline } from './createRoomTimeline';

/**
 * A timer fires only after all promises that are ready have run on, and the fake answers without
 * timers, so one turn takes even a chain of fifty pages to its end.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/** Rooms that a test left open would keep their timers. */
const leaving: (() => void)[] = [];
// splice(0) empties the list as well, so no test leaves the rooms of an earlier one.
afterEach(() => leaving.splice(0).forEach((leave) => leave()));

function setUp({ said = [] as string[], older = [] as string[][], isJoined = true } = {}) {
  const resets = createSignal();
  const news = createSignal();
  const foreground = { isShown: true, listener: (_isShown: boolean) => {} };
  const state = { said, client: {}, isJoined, isWorking: true };
  const currentState = { getStateEvents: () => null, getMembers: () => [] };
  const room = { roomId: '!room', currentState };
  const newClient = () => ({ getUserId: () => '@me', getAccessToken: () => 'token' });
  state.client = newClient();
  const markRoomRead = jest.fn(async () => {});
  // Each call puts the next page in front of what was said; an empty page still means there is
  // more, and only a used-up list gives false.
  const loadOlderMessages = jest.fn(async () => {
    const page = older.shift();
    if (page) state.said = [...page, ...state.said];
    return page !== undefined;
  });
  const chat = {
    getMatrixClient: async () =>
      state.isWorking ? state.client : Promise.reject(new Error('no client')),
    getMatrixClientIfReady: () => state.client,
    subscribeClientReset: resets.subscribe,
    waitForRoom: async () => (state.isJoined ? room : null),
    subscribeRoom: (_roomId: string, listener: () => void) => news.subscribe(listener),
    // The body serves as everything: it is the id, so bodies must differ; a leading "m" makes it
    // the user's own; its first letter is the time, so "a" (97) is older than "b" (98).
    roomMessages: () =>
      state.said.map((body): Partial<ChatMessage> => ({
        eventId: body,
        isMe: body[0] === 'm',
        timestamp: body.charCodeAt(0),
        status: 'sent',
      })),
    loadOlderMessages,
    markRoomRead,
    blockedRoomsReady: async () => {},
    foreground: {
      getSnapshot: () => foreground.isShown,
      subscribe(listener: (isShown: boolean) => void) {
        foreground.listener = listener;
        return () => {};
      },
    },
  };
  const timeline = createRoomTimeline('!room', chat as never);
  const { follow } = timeline;
  timeline.follow = () => {
    const leave = follow();
    leaving.push(leave);
    return leave;
  };
  return {
    ...{ timeline, state, older, markRoomRead, loadOlderMessages },
    shown: () => {
      const { phase, messages } = timeline.getSnapshot();
      return [phase, messages.map(({ eventId }) => eventId).join(' ')];
    },
    say(body: string) {
      state.said = [...state.said, body];
      news.notify();
    },
    replaceClient() {
      state.client = newClient();
      resets.notify();
    },
    show(isShown: boolean) {
      foreground.isShown = isShown;
      foreground.listener(isShown);
    },
  };
}

// Twenty messages would be enough, but all are the user's own, so one page is fetched; with "a"
// somebody else speaks, and "b" is never asked for.
test('a room that shows little is filled until somebody else speaks or the history ends', async () => {
  const own = Array.from({ length: 20 }, (_, at) => `m${at}`);
  const { timeline, shown, loadOlderMessages } = setUp({ said: own, older: [['a'], ['b']] });
  timeline.follow();
  await settle();
  expect(shown()).toEqual(['ready', ['a', ...own].join(' ')]);
  expect(loadOlderMessages).toHaveBeenCalledTimes(1);

  const short = setUp({ said: ['a'], older: [] });
  short.timeline.follow();
  await settle();
  expect(short.loadOlderMessages).toHaveBeenCalledTimes(1);
});

test('what arrives in the background is shown and marked as read on the way back', async () => {
  const { timeline, shown, say, show, markRoomRead } = setUp({ said: ['a'] });
  const leave = timeline.follow();
  await settle();
  show(false);
  say('b');
  // Nothing is read in the background, so the one mark is that of the first look; the second is
  // held back by the throttle until leave() brings it forward.
  expect([shown()[1], markRoomRead.mock.calls.length]).toEqual(['a', 1]);
  show(true);
  expect(shown()[1]).toBe('a b');
  leave();
  expect(markRoomRead).toHaveBeenCalledTimes(2);
});

test('messages are marked as read once a second, and the last one when the room is left', async () => {
  const { timeline, say, markRoomRead } = setUp({ said: ['a'] });
  const leave = timeline.follow();
  await settle();
  for (const body of ['b', 'c', 'd']) say(body);
  expect(markRoomRead).toHaveBeenCalledTimes(1);
  leave();
  expect(markRoomRead).toHaveBeenCalledTimes(2);
  // Left before its load can end, this look has shown nothing new, so there is nothing to mark.
  timeline.follow()();
  expect(markRoomRead).toHaveBeenCalledTimes(2);
});

test('reading back goes on over pages that show nothing, and tries again after a failure', async () => {
  const own = Array.from({ length: 20 }, (_, at) => `a${at}`);
  const { timeline, shown, loadOlderMessages } = setUp({ said: own, older: [[], [], ['old']] });
  timeline.follow();
  await settle();
  await timeline.loadOlder();
  expect(shown()[1]).toMatch(/^old a0/);
  // The failure also sets a timer to try again; the next loadOlder clears it and finds the pages
  // used up, hence "none".
  loadOlderMessages.mockRejectedValueOnce(new Error('away'));
  await timeline.loadOlder();
  expect(timeline.getSnapshot().older).toBe('failed');
  await timeline.loadOlder();
  expect(timeline.getSnapshot().older).toBe('none');
});

test('a history that goes on without anything to show is read no further than a press asks for', async () => {
  const { timeline, loadOlderMessages } = setUp();
  loadOlderMessages.mockResolvedValue(true);
  timeline.follow();
  await settle();
  expect(timeline.getSnapshot().older).toBe('hidden');
  const { length } = loadOlderMessages.mock.calls;
  // One go stops at MOST_PAGES, 50; the press may spend as many again, so twice the number in all.
  expect(length).toBeLessThanOrEqual(50);
  await timeline.loadOlder();
  expect(loadOlderMessages.mock.calls.length).toBeLessThanOrEqual(2 * length);
});

test('whoever reads far above keeps their place when a gap opens below it', async () => {
  const { timeline, shown, say, state, older } = setUp({ said: ['a', 'b', 'c'] });
  timeline.follow();
  await settle();
  timeline.setInView('b');
  // The list jumps to "f g", where "b" is missing and older than "f", so a gap is open. The page
  // "d e" doesn't close it, "a b c" does, and till then the former list stays.
  older.push(['d', 'e'], ['a', 'b', 'c']);
  state.said = ['f'];
  say('g');
  expect(shown()[1]).toBe('a b c');
  await settle();
  expect(shown()[1]).toBe('a b c d e f g');
});

test('a covered room keeps its messages, and follows nothing', async () => {
  const { timeline, shown, say } = setUp({ said: ['a'] });
  const stop = timeline.follow();
  await settle();
  stop();
  say('b');
  expect([shown(), timeline.getVisit()]).toEqual([['ready', 'a'], null]);
  timeline.follow();
  await settle();
  expect(shown()).toEqual(['ready', 'a b']);
});

test('a replaced client is followed on the spot', async () => {
  const { timeline, shown, say, state, replaceClient } = setUp({ said: ['a'] });
  timeline.follow();
  await settle();
  replaceClient();
  await settle();
  expect(timeline.getVisit()?.client).toBe(state.client);
  say('b');
  expect(shown()).toEqual(['ready', 'a b']);
});

test.each(['isJoined', 'isWorking'] as const)(
  'a room that could not be loaded is loaded again at the next look (%s)',
  async (part) => {
    const { timeline, shown, state } = setUp({ said: ['a'] });
    state[part] = false;
    const stop = timeline.follow();
    await settle();
    expect(shown()[0]).toBe('failed');
    stop();
    state[part] = true;
    timeline.follow();
    expect(shown()[0]).toBe('loading');
    await settle();
    expect(shown()).toEqual(['ready', 'a']);
  },
);

test('a room that was made late, or whose chat server was away, appears by itself', async () => {
  const { timeline, shown, state, say } = setUp({ isJoined: false });
  timeline.follow();
  await settle();
  state.isJoined = true;
  // The notice of a message finds the phase failed and so begins a new load instead of a refresh.
  say('a');
  await settle();
  expect(shown()).toEqual(['ready', 'a']);
});

test('a room that was opened without a network appears soon after it is back', async () => {
  jest.useFakeTimers();
  const { timeline, shown, state } = setUp({ said: ['a'] });
  state.isWorking = false;
  const leave = timeline.follow();
  // Tries come every 10 seconds: at 0 and 10 they fail, and after 15 the next is due at 20, within
  // the further 10. settle would hang here, as its own timer is a fake one.
  await jest.advanceTimersByTimeAsync(15_000);
  expect(shown()[0]).toBe('failed');
  state.isWorking = true;
  await jest.advanceTimersByTimeAsync(10_000);
  expect(shown()).toEqual(['ready', 'a']);
  // Comes before the real timers return, so that what was set on the fake clock is cleared there.
  leave();
  jest.useRealTimers();
});
