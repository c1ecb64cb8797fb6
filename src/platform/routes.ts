/**
 * Every page that others open, with the names of its parameters. They are all text, and any of them
 * can be missing when an address from outside opened the page. Pages read them with
 * `useTextParameters`.
 */
type ParametersOfRoutes = {
  '/(tabs)': 'welcomeGifts';
  '/(tabs)/discover': never;
  '/(tabs)/ledger': 'post' | 'favorite' | 'comments';
  '/(tabs)/messages': never;
  '/(tabs)/profile': never;

  '/init': never;
  '/login': 'mode' | 'prefillEmail' | 'accountId';
  '/register': never;
  '/forgot-password': never;
  '/social-login': 'state' | 'socialTicket' | 'socialError';
  '/switch-account': never;
  '/web-login-confirm': 'sessionId' | 'scanSecret';

  '/transaction-history': 'tx' | 'contextId';
  '/payment-request': 'sessionId';
  '/payment-scan-confirm': 'sessionId' | 'scanSecret' | 'contextId';
  '/payment-receipt':
    | 'operationId'
    | 'operationStatus'
    | 'txHash'
    | 'amount'
    | 'symbol'
    | 'merchantAddress'
    | 'timestamp';
  '/payment-security': never;
  '/payment-security-pin': never;
  '/token-payment-qr': 'address';

  '/chatx': 'roomId' | 'title' | 'groupId' | 'notice';
  '/personal-notices': never;
  '/wallet-notices': never;
  '/wallet-notice-detail': 'id';

  '/blocked-list': never;
  '/chat-groups': 'id';
  '/chat-scan': never;
  '/chat-settings': never;
  '/contact-picker': 'roomId';
  '/contacts': never;
  '/contacts-manage': never;
  '/friend-add': 'userId' | 'nickname' | 'source' | 'auto';
  '/friend-requests': never;
  '/my-qr-card': never;
  '/user-profile': 'id';

  '/scan': never;
  '/transfer':
    | 'recipient'
    | 'contractAddress'
    | 'fromChatRoomId'
    | 'peerUserId'
    | 'fromChatTitle'
    | 'gift'
    | 'requestedAmountBaseUnits'
    | 'chainId'
    | 'sourceSwitch';
  '/send-confirm': 'walletAddress' | 'tokenAddress' | 'amount';
  '/receive': never;
  '/direct-transfer-recovery': never;
  '/wallet-transfer-recovery': 'intentId';
  '/select-gift-card': 'roomId' | 'peerUserId' | 'peerName';
  '/customize-gift-card': 'tokenAddress' | 'roomId' | 'peerUserId' | 'peerName';

  '/card-detail':
    | 'address'
    | 'merchantId'
    | 'airdropTaskId'
    | 'source'
    | 'expectedUserId'
    | 'expectedWallet'
    | 'expectedRevision';
  '/discard': 'tokenAddress';
  '/discount-purchase': 'tokenAddress';
  '/event-tickets': 'ticketId' | 'sessionId';
  '/memberships': never;

  '/all-merchants': never;
  '/merchant-detail': 'id';
  '/merchant-cards': 'id';
  '/issuer-info': 'merchantId';
  '/campaign-detail': 'id';
  '/my-campaigns': never;
  '/dropbox': 'focusItemId';
  '/public-claim': 'campaignId' | 'environment';
  '/g/[merchantId]': 'merchantId' | 'environment';
  '/merchant-distribute': 'contextId' | 'contractAddress';

  '/ledger-compose':
    | 'editPostId'
    | 'prefill'
    | 'entityKind'
    | 'entityId'
    | 'entityTitle'
    | 'entityImageUrl'
    | 'entityDescription'
    | 'entityStats';
  '/ledger-post': 'post' | 'favorite' | 'comments';
  '/ledger-profile': 'userId' | 'source';
  '/ledger-privacy': never;
  '/ledger-feed-scope': never;
  '/ledger-add-methods': never;
  '/ledger-search': never;

  '/edit-profile': 'edit';
  '/account-info': never;
  '/account-id': never;
  '/account-action-confirm': 'sessionId' | 'scanSecret';
  '/change-email': never;
  '/change-password': never;
  '/social-recovery': never;

  '/ppt-v2': never;
  '/ppt-v2/auth': never;
  '/ppt-v2/cards-home': never;
  '/ppt-v2/card-detail': never;
  '/ppt-v2/campaign-detail': never;
  '/ppt-v2/expiry-reminder': never;
  '/ppt-v2/messages': never;
  '/ppt-v2/payment-success': never;
};

/**
 * Only the keys above count as routes, so a misspelt or unlisted page already fails the type
 * check.
 */
export type Route = keyof ParametersOfRoutes;

/** A parameter without a value is left out of the address. */
export type RouteParameters<R extends Route> = {
  /**
   * Each name is optional and may be null, so a caller can pass on a value that it may not have.
   * Numbers have to be turned into text first.
   */
  readonly [Name in ParametersOfRoutes[R]]?: string | null;
};

/** The address of a page with its parameters, each encoded, in the order given. */
export function routeAddress<R extends Route>(route: R, parameters?: RouteParameters<R>): string {
  // Starts as the pattern. The loop fills in square brackets, as in '/g/[merchantId]'; round ones,
  // as in '/(tabs)', stay as they are.
  let path: string = route;
  const query: string[] = [];
  // Without parameters the loop has no turns and the route comes back unchanged.
  for (const [name, value] of Object.entries<string | null | undefined>(parameters ?? {})) {
    // Only null and undefined are skipped: an empty string still goes in, as `id=`. A name that
    // stands in the path needs a value, since skipping it leaves the brackets in the address.
    if (value === undefined || value === null) continue;
    // Encoded before either use, so that "/", "?", "&" or "=" within a value can't end a part of
    // the path or begin another parameter: "a&b" becomes "a%26b".
    const encoded = encodeURIComponent(value);
    // A name goes into the path or into the query, not both. For '/g/[merchantId]', merchantId "m
    // 1" and environment "test" give '/g/m%201?environment=test'. The encoding matters to
    // `replace` too: it would read a bare "$&" in the value as a pattern, but "$" arrives here as
    // "%24".
    if (path.includes(`[${name}]`)) path = path.replace(`[${name}]`, encoded);
    else query.push(`${name}=${encoded}`);
  }
  // Where no value went into the query, the address gets no "?" at its end.
  return query.length > 0 ? `${path}?${query.join('&')}` : path;
}
