/** Makes a class of errors that differ by their code. The message repeats it and is no text for people. */
export const codedError = <Code extends string>(name: string) =>
  class extends Error {
    override readonly name = name;

    constructor(
      readonly code: Code,
      /** The error that has led to this one, where people should know of it. */
      readonly reason?: unknown,
    ) {
      super(code);
    }
  };
