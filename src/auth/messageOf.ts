/** The words of an error; none when something else was thrown. */
export const messageOf = (error: unknown) => (error instanceof Error ? error.message : '');
