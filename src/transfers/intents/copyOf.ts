/**
 * A copy that shares nothing with the original: what a caller does to it never reaches a stored payment.
 * Fields without a value drop out, the others keep their order.
 */
export const copyOf = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T;
