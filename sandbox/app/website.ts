/*
 * Builds a small page for an address under the website prefix. The script in stagingPage swaps the
 * website's origin for that prefix, so the app's links open here.
 */
import config from '../../app.config';

/** The product's website, to which the app's terms and the like lead. */
export const websiteOrigin: string = config.extra?.websiteUrl;

export const WEBSITE_PREFIX = '/website/';

const titles: Partial<Record<string, string>> = {
  'terms-of-service.html': 'Terms of service',
  'privacy-policy.html': 'Privacy policy',
};

export function websitePage(url: string) {
  // "/website/privacy-policy.html?x=1" gives "privacy-policy.html"; a name without a title falls
  // back to the general one.
  const [name = ''] = url.slice(WEBSITE_PREFIX.length).split('?');
  const title = titles[name] ?? 'tavrin';
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>body { max-width: 34rem; margin: 3rem auto; padding: 0 1.5rem; font: 1rem/1.5 system-ui; color-scheme: light dark; }</style>
<h1>${title}</h1>
<p>This page stands in for one of the product’s website.</p>
</html>`;
}
