import { useEffect, useEffectEvent } from 'react';

import type { UseBackToClose } from './types';

export const useBackToClose: UseBackToClose = (onClose) => {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    // One more entry for the same page: the router takes it for the page itself and stays where it is.
    history.pushState({ ...history.state, isOverlay: true }, '');
    const onBack = () => close();
    const onKey = ({ key }: KeyboardEvent) => key === 'Escape' && close();
    window.addEventListener('popstate', onBack);
    window.addEventListener('keyup', onKey); // an open dialog keeps the key to itself
    return () => {
      window.removeEventListener('popstate', onBack);
      window.removeEventListener('keyup', onKey);
      // Closed by other means. When the page itself goes, the router first puts another one in this place.
      setTimeout(() => history.state?.isOverlay && history.back());
    };
  }, []);
};
