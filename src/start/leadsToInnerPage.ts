const INNER_PAGE = /payment-receipt|web-login-confirm|account-action-confirm/i;

/** More than the router ever takes off, and few enough for a link that is made of nothing else. */
const MAX_LAYERS = 5;

const unescape = (text: string) =>
  text.replace(/%([0-9a-f]{2})/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)));

/**
 * Whether a link may lead to a page that opens from inside the app alone: in a message it could show a
 * payment that never was, or have somebody approve a stranger's sign-in. The router understands escapes,
 * other schemes, white space and links within links, so all of that is looked through.
 */
export function leadsToInnerPage(link: string): boolean {
  let plain = link;
  for (let layer = 0; layer < MAX_LAYERS; layer += 1) plain = unescape(plain);
  return INNER_PAGE.test(plain.replace(/\s/g, ''));
}
