/** The rail as it lies on the screen. */
export type Rail = { top: number; height: number };

type Dependencies = {
  /** Answers later, with nothing when the rail can't be measured. */
  measureRail: (done: (rail?: Rail) => void) => void;
  /** The letter that a finger at this height of the rail means. */
  letterAt: (offset: number, railHeight: number) => string | undefined;
  onSelect: (letter: string) => void;
};

export type LetterDrag = ReturnType<typeof createLetterDrag>;

/** Follows a finger along the letters and tells of each letter that it comes to. */
export function createLetterDrag({ measureRail, letterAt, onSelect }: Dependencies) {
  let rail: Rail | undefined;
  let fingerY: number | undefined;
  let selected: string | undefined;
  let dragNumber = 0;

  function select() {
    if (rail === undefined || fingerY === undefined) return;
    const letter = letterAt(fingerY - rail.top, rail.height);
    if (letter === undefined || letter === selected) return;
    selected = letter;
    onSelect(letter);
  }

  function end() {
    dragNumber += 1;
    fingerY = undefined;
    selected = undefined;
  }

  return {
    start(y: number) {
      end();
      fingerY = y;
      const thisDrag = dragNumber;
      measureRail((measured) => {
        if (thisDrag !== dragNumber) return;
        rail = measured ?? rail;
        select();
      });
    },
    move(y: number) {
      fingerY = y;
      select();
    },
    end,
  };
}
