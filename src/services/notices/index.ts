export * from './noticeReading';
export { useConsumerNoticeSummary, usePersonalNoticeSummary } from './useNoticeSummary';
export {
  walletNoticeAmount,
  walletNoticeDate,
  walletNoticeDateOnly,
  walletNoticeTitle,
} from './walletNoticeTexts';
