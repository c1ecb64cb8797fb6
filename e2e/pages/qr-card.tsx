/*
 * Draws a QR code with a logo, saves the card as a picture, and reads the text back from a picked
 * picture.
 */
import { useRef, useState } from 'react';
import { Button, View } from 'react-native';

import { readQrPicture } from '@/platform/camera';
import { imagePicker } from '@/platform/imagePicker';
import { photoLibrary } from '@/platform/photoLibrary';
import { takeViewPicture } from '@/platform/viewPicture';
import { AppText } from '@/ui/AppText';
import { QrCode } from '@/ui/QrCode';

const logo =
  'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><rect width="9" height="9" fill="teal"/></svg>';

/** A card with a QR code that is saved as a picture, and the way back from a picture to the text. */
export default function QrCardPage() {
  const card = useRef<View>(null);
  const [text, setText] = useState('');

  async function save() {
    // Only the view that holds the ref is taken, without the buttons; collapsable={false} keeps it
    // a native view of its own on Android.
    await photoLibrary.addPhoto(
      await takeViewPicture(card.current!, { widthPx: 1080 }),
      'card.png',
    );
  }
  async function read() {
    // When nothing is picked the text stays as it was; a picture without a code gives "No code".
    const [picture] = await imagePicker.pickPictures({ quality: 1 });
    if (picture) setText((await readQrPicture(picture.uri)) ?? 'No code');
  }
  // The logo is 41 of 188 wide, so it covers about 5 percent of the area (1681 of 35344). Level H,
  // the highest error correction of QR codes, makes up for the hidden modules.
  return (
    <View>
      <View ref={card} collapsable={false} style={{ padding: 24, backgroundColor: 'white' }}>
        <QrCode
          value="a code with a logo on it"
          size={188}
          level="H"
          logo={{ url: logo, size: 41, radius: 20.5 }}
        />
      </View>
      <Button title="Save" onPress={save} />
      <Button title="Read" onPress={read} />
      <AppText role="status">{text}</AppText>
    </View>
  );
}
