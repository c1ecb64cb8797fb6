/*
 * Refuses to compress, and takes a still by loading the video into a detached element, drawing its
 * frame on a canvas and encoding that as a JPEG. The caller gets an object URL and has to revoke
 * it.
 */
import type { VideoCompressor } from './types';

export type { VideoCompressor } from './types';

export const videoCompressor: VideoCompressor = {
  async compress() {
    throw new Error('This browser cannot compress videos');
  },
  async takeStill(uri) {
    const video = document.createElement('video');
    await new Promise((resolve, reject) => {
      // Metadata alone would give the size, but no frame to draw yet.
      video.onloadeddata = resolve;
      video.onerror = () => reject(new Error(video.error?.message || 'This video cannot be read'));
      Object.assign(video, { muted: true, preload: 'auto', src: uri });
    });
    const { videoWidth: width, videoHeight: height } = video;
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d')!.drawImage(video, 0, 0);
    video.removeAttribute('src'); // lets go of the file
    const still = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg'));
    // A canvas without width or height, as from a file with sound alone, encodes to null.
    if (!still) throw new Error('This video shows no picture');
    return URL.createObjectURL(still);
  },
};
