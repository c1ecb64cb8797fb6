import { externalLinks } from '@/platform/externalLinks';
import { AppText } from '@/ui/AppText';

import { readLinks } from './readLinks';

/** The text in pieces for an `AppText`, in which a tap on a link opens it outside the app. */
export const textWithLinks = (text: string, linkColor: string) =>
  readLinks(text).map((run, index) =>
    run.isLink ? (
      <AppText
        key={index}
        role="link"
        onPress={() => {
          externalLinks.openWebPage(run.text).catch(() => {}); // no browser on this phone
        }}
        style={{ color: linkColor }}
      >
        {run.text}
      </AppText>
    ) : (
      run.text
    ),
  );
