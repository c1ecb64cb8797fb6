/** A remark is the viewer's own name for somebody. */
export const REMARK_LENGTH = 30;
