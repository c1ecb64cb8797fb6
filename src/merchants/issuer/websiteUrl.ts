/** Merchants leave out the "https://" as often as not. */
export function websiteUrl(website: string): string {
  const address = website.trim();
  return /^https?:\/\//i.test(address) ? address : `https://${address}`;
}
