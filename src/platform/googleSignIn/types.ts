/**
 * Lets the person pick one of the phone's Google accounts and gives its identity token. A person who
 * picks none ends it with the code "ERR_REQUEST_CANCELED".
 */
export type SignInWithGoogle = (clientId: string, nonce: string) => Promise<string | null>;
