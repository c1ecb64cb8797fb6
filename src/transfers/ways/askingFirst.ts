/**
 * Has the person answer a question before they prove that they pay. A proof that a renewed session has
 * ended is asked for once more, the question isn't.
 */
export function askingFirst<Request extends unknown[], Proof>(
  isWanted: () => Promise<boolean>,
  authorize: (...request: Request) => Promise<Proof>,
) {
  let answer: Promise<boolean> | undefined;
  return async (...request: Request): Promise<Proof | false> => {
    answer ??= isWanted();
    return (await answer) && authorize(...request);
  };
}
