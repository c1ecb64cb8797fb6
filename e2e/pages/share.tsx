/*
 * Opens the share panel with content that a test writes into the address as JSON.
 */
import { useState } from 'react';
import { Button, View } from 'react-native';

import { useTextParameters } from '@/platform/useTextParameters';
import type { ShareContent } from '@/social/public/shareContent';
import { SharePanel } from '@/social/public/SharePanel';

/** Shares whatever its address describes. */
export default function SharePage() {
  // Without the parameter the panel gets an empty object. The text is parsed on every render, even
  // while the panel is closed, so malformed JSON breaks the page at once.
  const { content = '{}' } = useTextParameters() as { content?: string };
  const [isSharing, setSharing] = useState(false);
  return (
    <View style={{ padding: 60 }}>
      <Button title="Share" onPress={() => setSharing(true)} />
      <SharePanel
        visible={isSharing}
        onClose={() => setSharing(false)}
        content={JSON.parse(content) as ShareContent}
      />
    </View>
  );
}
