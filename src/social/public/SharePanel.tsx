import { useIsFocused } from 'expo-router';
import { useLayoutEffect, useRef, useState } from 'react';

import { useTranslation } from '@/i18n';
import { BottomSheet } from '@/ui/BottomSheet';

import { ShareSheet } from '../share/ShareSheet';
import type { ShareContent } from './shareContent';

type Props = {
  visible: boolean;
  /** Called when the panel wants to close: the holder then sets `visible`. */
  onClose: () => void;
  content: ShareContent;
};

/** Sends something to friends and groups, to the Ledger and to other apps. */
export function SharePanel({ visible: isWanted, onClose, content }: Props) {
  const { t } = useTranslation();
  const isFocused = useIsFocused();
  const visible = isWanted && isFocused; // a notice may open another page, which it must not cover
  const [opening, setOpening] = useState({ count: 0, visible });
  if (opening.visible !== visible) setOpening(({ count }) => ({ count: count + 1, visible }));

  // Whatever is still under way when the panel slides away must not open anything.
  const isOpen = useRef(visible);
  useLayoutEffect(() => {
    isOpen.current = visible;
  }, [visible]);

  function close() {
    if (!isOpen.current) return;
    isOpen.current = false;
    onClose();
  }

  return (
    <BottomSheet
      visible={visible}
      onClose={close}
      title={t('share.title')}
      maxHeight={0.8}
      hasOwnScroll
      testID="share-panel"
    >
      <ShareSheet
        // Each opening starts afresh, as does other content; an equal new object changes nothing.
        key={`${opening.count} ${JSON.stringify(content)}`}
        content={content}
        isOpen={() => isOpen.current}
        onClose={close}
      />
    </BottomSheet>
  );
}
