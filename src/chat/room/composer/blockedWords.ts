export const BLOCKED_KEYWORDS = [
  'fuck',
  'shit',
  'asshole',
  'bitch',
  'bastard',
  'damn',
  'crap',
  '傻逼',
  '操你',
  '他妈',
  '妈的',
  '草泥马',
  '脑残',
  '滚蛋',
  '王八蛋',
] as const;

/** Also inside of longer words: "scrap" is refused. */
export function containsBlockedContent(text: string): boolean {
  const lowerCase = text.toLowerCase();
  return BLOCKED_KEYWORDS.some((word) => lowerCase.includes(word));
}
