import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Image } from './Image';
import { QrDrawing } from './qr/QrDrawing';

type QrCodeProps = {
  value: string;
  size: number;
  /** Laid over the middle of the code; a code that can spare it has the `level` "H". */
  logo?: { url: string; size: number; radius: number };
  /** How much of the code may be covered or damaged. */
  level?: 'M' | 'H';
  /** White space around the code, within its size. */
  quietZone?: number;
  testID?: string;
};

/** Black on white in every theme: cameras don't read it the other way round. */
export function QrCode({ value, size, logo, level = 'M', quietZone, testID }: QrCodeProps) {
  const [failedLogo, setFailedLogo] = useState<string>();
  return (
    <View testID={testID} style={[styles.code, { width: size, height: size }]}>
      <QrDrawing value={value} size={size} ecl={level} quietZone={quietZone} />
      {logo && logo.url !== failedLogo && (
        <View style={[styles.plate, { borderRadius: logo.radius + MARGIN }]}>
          <Image
            source={logo.url}
            contentFit="cover"
            onError={() => setFailedLogo(logo.url)}
            style={{ width: logo.size, height: logo.size, borderRadius: logo.radius }}
          />
        </View>
      )}
    </View>
  );
}

const MARGIN = 2;

const styles = StyleSheet.create({
  code: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#FFFFFF' },
  plate: { position: 'absolute', padding: MARGIN, backgroundColor: '#FFFFFF' },
});
