/** The host of an https address, without its port; null for anything that could be read in two ways. */
export function httpsHost(url: unknown): string | null {
  const [, authority = ''] = /^https:\/\/([^/?#]*)/i.exec(typeof url === 'string' ? url : '') ?? [];
  const host = authority.replace(/:[0-9]*$/, '');
  return /^[a-z0-9.-]+$/i.test(host) ? host.toLowerCase() : null;
}
