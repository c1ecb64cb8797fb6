const unescape = (text: string) =>
  text.replace(/%([0-9a-f]{2})/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)));

/**
 * Whether a link may lead to a receipt, which shows whatever it is told as paid. The router understands
 * escapes, other schemes, white space and links within links, so all of that is looked through.
 */
export function isReceiptLink(link: string): boolean {
  const plain = unescape(link);
  return plain === link ? /payment-receipt/i.test(link.replace(/\s/g, '')) : isReceiptLink(plain);
}
