/**
 * The address of a link card, or null for one that must not be opened. Stricter than links in a text:
 * a blank or a backslash can make a browser go elsewhere than the shown host.
 */
export function safeHttpUrl(text: string): URL | null {
  if (!/^https?:\/\/[^/?#\\\s]/i.test(text) || /[\s\\]/.test(text)) return null;
  try {
    const url = new URL(text);
    const isWeb = url.protocol === 'http:' || url.protocol === 'https:';
    return isWeb && url.hostname ? url : null;
  } catch {
    return null;
  }
}
