import { useEffect, useMemo, useState } from 'react';
import { type ImageStyle, StyleSheet, View } from 'react-native';

import { forgetLocalImage, localImageUri } from '@/services/matrix';
import { Image } from '@/ui/Image';
import { Spinner } from '@/ui/Spinner';

type Props = {
  eventId: string;
  /** Of the chat server, which gives the picture to members of the room only. */
  url: string;
  accessToken: string;
  style: ImageStyle;
  spinnerColor: string;
};

const MOST_RETRIES = 3;
const RETRY_STEP_MS = 2000;

/** A picture of the chat: from this device when it was sent here, else from the chat server. */
export const ChatImage = (props: Props) => <Picture key={props.url} {...props} />;

function Picture({ eventId, url, accessToken, style, spinnerColor }: Props) {
  const [localUri, setLocalUri] = useState(() => localImageUri(url));
  const [retries, setRetries] = useState(0);
  const [isWaiting, setWaiting] = useState(false);
  const [isLoading, setLoading] = useState(true);

  // The same object each time: a browser loads a picture with headers anew for every other one.
  const source = useMemo(
    () =>
      localUri
        ? { uri: localUri }
        : { uri: url, headers: { Authorization: `Bearer ${accessToken}` } },
    [localUri, url, accessToken],
  );

  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(
      () => {
        setWaiting(false);
        setRetries(retries + 1);
      },
      RETRY_STEP_MS * (retries + 1),
    );
    return () => clearTimeout(timer);
  }, [isWaiting, retries]);

  function fail() {
    if (localUri) {
      forgetLocalImage(url);
      setLocalUri(null);
    } else if (retries < MOST_RETRIES) setWaiting(true);
    else setLoading(false);
  }

  return (
    <View style={style}>
      <Image
        key={retries}
        testID={`chatx-image-${eventId}`}
        source={source}
        contentFit="cover"
        cachePolicy="disk"
        transition={100}
        onLoad={() => setLoading(false)}
        onError={fail}
        style={StyleSheet.absoluteFill}
      />
      {isLoading && (
        <View testID={`chatx-image-loading-${eventId}`} style={styles.loading}>
          <Spinner size="small" color={spinnerColor} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  loading: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
