import type { ShareContent } from '../public/shareContent';

/** Where somebody without the app finds the content. */
export const shareUrlOf = ({ kind, id }: ShareContent, apiBaseUrl: string) =>
  `${apiBaseUrl.replace(/\/$/, '')}/share/${kind}/${encodeURIComponent(id)}`;

/** What other apps get. A merchant's page says by itself whose it is. */
export function sharedText(content: ShareContent, apiBaseUrl: string) {
  const { kind, title, description } = content;
  const url = shareUrlOf(content, apiBaseUrl);
  if (kind === 'merchant') return { message: url };
  const isToken = kind === 'token';
  const heading = isToken && description ? `${title} From ${description}` : title;
  const lines = [heading, !isToken && description, 'tavrin', url];
  return { title: heading, message: lines.filter(Boolean).join('\n') };
}
