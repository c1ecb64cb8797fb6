/**
 * Tells a browser the app's language and light, for screen readers, hyphens, scroll bars and its own
 * controls. A phone has no page around the app.
 */
export type DescribePage = (page: { language: string; mode: 'light' | 'dark' }) => void;
