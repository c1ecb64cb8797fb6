/*
 * Turns the DOM events of a video element into the player events of `VideoEvents`. The constructor
 * binds the DOM events once, `setStatus` remembers the latest status for the getter, and `emit`
 * hands each event to the listeners kept under its name. Time, sound and speed are read from the
 * element and written to it directly, so there is no second copy to keep in step. Whoever creates
 * a player has to call `unload` at the end, which stops the timer and the download.
 */
import type { VideoEvents, VideoPlayer, VideoStatus } from './types';

/**
 * The browser's own video element in the shape of the phone's player. The package's browser player
 * reports no second failure after a retry, and leaves a rejected promise behind when a video closes
 * before it began.
 */
export class BrowserVideo implements VideoPlayer {
  readonly element = document.createElement('video');
  staysActiveInBackground = false; // a hidden page pauses nothing by itself
  /**
   * Sets by event name: the same function added twice is called once, and removing it once is
   * enough.
   */
  private listeners = new Map<string, Set<(...args: never[]) => void>>();
  private timer: ReturnType<typeof setInterval> | undefined;
  private interval = 0;
  private currentStatus: VideoStatus = 'idle';

  constructor(url: string) {
    const { element } = this;
    element.src = url;
    element.playsInline = true;
    element.addEventListener('play', () => this.emit('playingChange', { isPlaying: true }));
    element.addEventListener('pause', () => this.emit('playingChange', { isPlaying: false }));
    element.addEventListener('ended', () => this.emit('playToEnd'));
    element.addEventListener('canplay', () => this.setStatus('readyToPlay'));
    // Running out of data in mid-play counts as loading again, until the next "canplay".
    element.addEventListener('waiting', () => this.setStatus('loading'));
    element.addEventListener('loadstart', () => this.setStatus('loading'));
    element.addEventListener('loadedmetadata', () =>
      this.emit('sourceLoad', { duration: this.duration }),
    );
    element.addEventListener('error', () => {
      // An error that arrives after `unload` has taken `src` away is not reported.
      if (element.hasAttribute('src')) this.setStatus('error');
    });
  }

  get status() {
    return this.currentStatus;
  }
  get playing() {
    // Stays true while playback stalls for data, as the element isn't paused then.
    return !this.element.paused;
  }
  get duration() {
    // NaN before the metadata is there, which becomes 0.
    return this.element.duration || 0;
  }
  get videoTrack() {
    const { videoWidth: width, videoHeight: height } = this.element;
    return width > 0 ? { size: { width, height } } : null;
  }
  get currentTime() {
    return this.element.currentTime;
  }
  set currentTime(seconds) {
    this.element.currentTime = seconds;
  }
  get muted() {
    return this.element.muted;
  }
  set muted(isMuted) {
    this.element.muted = isMuted;
  }
  get loop() {
    return this.element.loop;
  }
  set loop(isLooping) {
    this.element.loop = isLooping;
  }
  get playbackRate() {
    return this.element.playbackRate;
  }
  set playbackRate(rate) {
    this.element.defaultPlaybackRate = rate; // loading another video would fall back to it
    this.element.playbackRate = rate;
  }
  get timeUpdateEventInterval() {
    return this.interval;
  }
  set timeUpdateEventInterval(seconds) {
    this.interval = seconds;
    // The old timer goes first, or two would tick side by side. An interval of 0.25 ticks every
    // 250 ms, also while the video is paused; 0 or less only stops the ticking.
    clearInterval(this.timer);
    if (seconds <= 0) return;
    this.timer = setInterval(
      () => this.emit('timeUpdate', { currentTime: this.currentTime }),
      seconds * 1000,
    );
  }

  play() {
    this.element.play().catch(() => {
      // Paused or closed before it began, or refused: the events tell which.
    });
  }
  pause() {
    this.element.pause();
  }
  async replaceAsync(url: string) {
    // Setting `src` starts loading even if the address is the same, so this also serves as a
    // retry. The promise resolves at once; the status events tell when the video is ready or has
    // failed.
    this.element.src = url;
  }
  unload() {
    clearInterval(this.timer);
    this.element.pause();
    // Has to go before `load()`, which would otherwise fetch the same video again.
    this.element.removeAttribute('src');
    this.element.load(); // ends the download
  }

  addListener<Event extends keyof VideoEvents>(event: Event, listener: VideoEvents[Event]) {
    const listeners = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, listeners.add(listener));
    return { remove: () => void listeners.delete(listener) };
  }
  private emit<Event extends keyof VideoEvents>(
    event: Event,
    ...args: Parameters<VideoEvents[Event]>
  ) {
    // The set is walked live: a listener that an earlier one removes is skipped.
    for (const listener of this.listeners.get(event) ?? []) {
      (listener as (...given: typeof args) => void)(...args);
    }
  }
  /**
   * Stores before it emits, so a listener that reads `status` sees the new one. The same status
   * twice is reported twice, as with a retry that fails again.
   */
  private setStatus(status: VideoStatus) {
    this.currentStatus = status;
    this.emit('statusChange', { status });
  }
}
