export * from './auth';
export * from './chat';
export * from './consumer';
export * from './ledger';
export * from './payments';
export * from './uploads';
export * from './wallet';
export { useAsyncOperation } from './useAsyncOperation';
export type { Caller, ContextCaller } from './caller';
export type { ImageUpload, UploadedFile, VideoUpload } from './createUploads';
export {
  apiRequest,
  clearStoredToken,
  getApiErrorCode,
  getApiErrorStatus,
  pathSegment,
  type ApiError,
} from './client';
