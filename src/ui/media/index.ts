export { default as ZoomableImage } from './ZoomableImage';
export { PostVideoPlayer } from './PostVideoPlayer';
export { useSourceMediaPreview, type PreviewMediaSource } from './useSourceMediaPreview';
export { closeFullscreenVideo, openFullscreenVideo } from './video/fullscreenVideoStore';
export type { FullscreenVideoRequest, VideoToOpen } from './video/createFullscreenVideoStore';
export { formatDuration } from './formatDuration';
export * from './frames';
