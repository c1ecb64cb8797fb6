// What only another kind of phone offers. Android and browsers have neither.

/** Whether the clipboard seems to hold a web link, told without reading it. */
export const pasteboardHasProbableWebURL = async (): Promise<boolean> => false;

/** The small app that people use before they install this one; it hands over what they claimed. */
export type AppClipClaimModule = {
  read(): Promise<{ id: string; link: string; savedAt: number | string } | null | undefined>;
  clear?(id: string): Promise<void>;
};

export const iosAppClipClaimModule = (): AppClipClaimModule | null => null;
