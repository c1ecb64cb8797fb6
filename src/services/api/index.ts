export * from './auth';
export {
  apiRequest,
  clearStoredToken,
  getApiErrorCode,
  getApiErrorStatus,
  pathSegment,
  type ApiError,
} from './client';
