/** The widest that one picture, a grid of them, a video or an entity card gets, in points. */
export const MEDIA_MAX_WIDTH = 420;

export const TOKEN_ARTWORK_RATIO = 16 / 9;

/** Around a row or card that shows Token artwork. */
export const TOKEN_ARTWORK_FRAME = {
  width: '100%',
  maxWidth: MEDIA_MAX_WIDTH,
  alignSelf: 'center',
} as const;

/** The artwork as a banner of fixed shape. */
export const TOKEN_ARTWORK_BOX = {
  ...TOKEN_ARTWORK_FRAME,
  aspectRatio: TOKEN_ARTWORK_RATIO,
  maxHeight: MEDIA_MAX_WIDTH / TOKEN_ARTWORK_RATIO,
} as const;
