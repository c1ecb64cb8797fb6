/** The path that the page was opened at, where nobody else hands such links over. */
export type LaunchLink = () => string | undefined;
