/** Tells the phone how the app looks, for its own alerts, menus and bars. A browser has none of them. */
export type ChooseSystemMode = (mode: 'light' | 'dark' | 'system') => void;
