import type { VideoCompressor } from '@/platform/videoCompressor/types';

type PreparedVideo = {
  /** The file to upload: a smaller one, or the picked one where that couldn't be made. */
  videoUri: string;
  /** A picture taken from it. */
  thumbUri: string;
  compressed: boolean;
};

type Dependencies = {
  compressor: VideoCompressor;
  hasFile: (uri: string) => boolean;
};

type Job = { isCancelled: boolean; stop: (() => void) | null };

const MAX_SIDE = 1280;
/** Of the whole way of a video, in percent; the upload is the other half. */
const PREPARED = 50;

/** Makes picked videos ready to be uploaded: each one once, as long as the app runs. */
export function createVideoPreparation({ compressor, hasFile }: Dependencies) {
  const prepared = new Map<string, PreparedVideo>();
  const running = new Map<string, { job: Job; result: Promise<PreparedVideo> }>();
  let cancels = 0;

  async function prepare(source: string, job: Job, onProgress: (percent: number) => void) {
    const checkWanted = () => {
      if (job.isCancelled) throw new Error('upload aborted');
    };
    const options = {
      maxSize: MAX_SIDE,
      onStart(stop: () => void) {
        job.stop = stop;
      },
      onProgress(fraction: number) {
        if (!job.isCancelled) onProgress(Math.round(fraction * PREPARED));
      },
    };
    // Whoever uploads decides whether the picked file may go as it is.
    const smaller = await compressor.compress(source, options).catch(() => null);
    job.stop = null;
    checkWanted();
    const videoUri = smaller ?? source;
    const thumbUri = await compressor.takeStill(videoUri);
    checkWanted();
    const result: PreparedVideo = { videoUri, thumbUri, compressed: smaller !== null };
    if (result.compressed) prepared.set(source, result);
    onProgress(PREPARED);
    return result;
  }

  function start(source: string, onProgress: (percent: number) => void) {
    const job: Job = { isCancelled: false, stop: null };
    const result = prepare(source, job, onProgress).finally(() => {
      if (running.get(source)?.job === job) running.delete(source);
    });
    running.set(source, { job, result });
    return result;
  }

  /** Reports percents from 0 to 50; to those who join a preparation under way only the last. */
  async function prepareVideo(
    source: string,
    onProgress: (percent: number) => void = () => {},
  ): Promise<PreparedVideo> {
    const kept = prepared.get(source);
    if (kept && hasFile(kept.videoUri) && hasFile(kept.thumbUri)) {
      onProgress(PREPARED);
      return kept;
    }
    const other = running.get(source);
    if (!other) return start(source, onProgress);
    if (!other.job.isCancelled) {
      const result = await other.result;
      onProgress(PREPARED);
      return result;
    }
    const cancelsBefore = cancels;
    await other.result.catch(() => {}); // it was cancelled: how it ends is nobody's business
    if (cancels !== cancelsBefore) throw new Error('upload aborted');
    return prepareVideo(source, onProgress);
  }

  function cancelVideoPreparation() {
    cancels += 1;
    for (const { job } of running.values()) {
      job.isCancelled = true;
      job.stop?.();
    }
  }

  return { prepareVideo, cancelVideoPreparation };
}
