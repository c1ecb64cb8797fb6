const BOX = { width: 220, height: 280 };

/** Whoever writes the message may put anything there. */
const isLength = (value: unknown) => Number.isFinite(value) && (value as number) > 0;

/** How large a picture of so many pixels stands in a bubble, in points. It is never enlarged. */
export function imageDisplaySize(image?: { w?: number; h?: number }) {
  const { w = 0, h = 0 } = image ?? {};
  if (!isLength(w) || !isLength(h)) return { width: BOX.width, height: BOX.width };
  const scale = Math.min(BOX.width / w, BOX.height / h, 1);
  return { width: Math.round(w * scale), height: Math.round(h * scale) };
}
