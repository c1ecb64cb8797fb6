/**
 * While the component is there, "back" closes it and leaves the page open: the phone's back key or gesture,
 * and the back button or Escape of a browser.
 */
export type UseBackToClose = (onClose: () => void) => void;
