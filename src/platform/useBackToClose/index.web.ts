import { useEffect, useEffectEvent } from 'react';

import type { UseBackToClose } from './types';

export const useBackToClose: UseBackToClose = (onClose) => {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    // One more entry for the same page: the router takes it for the page itself and stays where it is.
    history.pushState({ ...history.state, isOverlay: true }, '');
    const onBack = () => close();
    window.addEventListener('popstate', onBack);
    return () => {
      window.removeEventListener('popstate', onBack);
      if (history.state?.isOverlay) history.back(); // closed by other means
    };
  }, []);
};
