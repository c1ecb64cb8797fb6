import type { ComponentType } from 'react';

export type VideoStatus = 'idle' | 'loading' | 'readyToPlay' | 'error';

/** All times in seconds. */
export type VideoEvents = {
  statusChange: (event: { status: VideoStatus }) => void;
  playingChange: (event: { isPlaying: boolean }) => void;
  timeUpdate: (event: { currentTime: number }) => void;
  sourceLoad: (event: { duration: number }) => void;
  playToEnd: () => void;
};

export type VideoPlayer = {
  readonly status: VideoStatus;
  readonly playing: boolean;
  readonly duration: number;
  /** Set it to seek. */
  currentTime: number;
  muted: boolean;
  loop: boolean;
  playbackRate: number;
  staysActiveInBackground: boolean;
  /** How often "timeUpdate" comes; never while 0. */
  timeUpdateEventInterval: number;
  /** Null until the picture's size is known. */
  readonly videoTrack: { size: { width: number; height: number } } | null;
  play(): void;
  pause(): void;
  /** Loads another video, or the same one afresh. */
  replaceAsync(url: string): Promise<void>;
  addListener<Event extends keyof VideoEvents>(
    event: Event,
    listener: VideoEvents[Event],
  ): { remove(): void };
};

/** A player that lives as long as the component. */
export type UseVideoPlayer = (url: string) => VideoPlayer;

/** The bare picture, without the platform's own controls and deaf to touches. It fills its parent. */
export type VideoSurface = ComponentType<{
  player: VideoPlayer;
  contentFit: 'contain' | 'cover';
  testID?: string;
  onFirstFrameRender?: () => void;
}>;
