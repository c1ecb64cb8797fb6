/** Has the typeface and the icons there when the first screen wants them. */
export type PrepareFonts = () => void;
