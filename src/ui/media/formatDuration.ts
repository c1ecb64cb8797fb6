/** "1:05". Long videos count on in minutes: "62:05". */
export function formatDuration(seconds: number | null | undefined) {
  const whole = Math.floor(validDuration(seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}

/** Streams report NaN or infinity until their length is known. */
export const validDuration = (seconds: number | null | undefined) =>
  typeof seconds === 'number' && Number.isFinite(seconds) && seconds > 0 ? seconds : 0;
