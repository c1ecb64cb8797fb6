/** What the app store remembers of the link that led to the installation; null when there is nothing. */
export type ReadInstallReferrer = () => Promise<string | null>;
