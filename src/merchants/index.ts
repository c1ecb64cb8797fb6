export {
  clearPendingPublicClaim,
  publicClaimRoute,
  type PublicClaimTarget,
  recoverAppClipClaim,
  recoverClipboardClaim,
  recoverInstallClaim,
  redirectSystemPath,
  takePendingAppClipClaim,
  takePendingPublicClaim,
  takeWelcomeGift,
  welcomeGiftRoute,
  type WelcomeGiftTarget,
} from './pendingClaims';
