/** An answer with an error status. Whoever throws it need not know the form of the endpoint's errors. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly errorCode?: string,
    /** When the same request may be sent again. */
    readonly retryAfterMs?: number,
  ) {
    super(message);
  }
}

const isCode = (text: string) => /^[A-Z][A-Z0-9_]+$/.test(text);

/** A machine code goes into both fields, because some callers read one and some the other. */
export function refuse(
  status: number,
  codeOrMessage: string,
  errorCode = isCode(codeOrMessage) ? codeOrMessage : undefined,
): never {
  throw new Refusal(status, codeOrMessage, errorCode);
}
