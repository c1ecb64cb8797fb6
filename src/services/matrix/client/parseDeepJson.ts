const MOST_LEVELS = 100;

/** Where the text in quotes ends that begins at `start`: at the next quote that isn't escaped. */
function closingQuote(json: string, start: number) {
  for (let at = json.indexOf('"', start + 1); at >= 0; at = json.indexOf('"', at + 1)) {
    let escapes = 0;
    while (json[at - 1 - escapes] === '\\') escapes += 1;
    if (escapes % 2 === 0) return at;
  }
  return json.length; // the answer was cut off
}

/** The same JSON with null in place of each list and each record that lies too deep. */
function withoutDepths(json: string) {
  const kept: string[] = [];
  let keptFrom = 0;
  let level = 0;
  for (let at = 0; at < json.length; at += 1) {
    const sign = json[at];
    if (sign === '"') at = closingQuote(json, at);
    else if (sign === '[' || sign === '{') {
      level += 1;
      if (level === MOST_LEVELS + 1) kept.push(json.slice(keptFrom, at), 'null');
    } else if (sign === ']' || sign === '}') {
      if (level === MOST_LEVELS + 1) keptFrom = at + 1;
      level -= 1;
    }
  }
  return kept.join('') + json.slice(keptFrom);
}

/**
 * Reads an answer of the chat server. It passes on whatever people write, and the phone reads no lists in
 * lists beyond 512 levels: one such message would take all others of the answer with it, for ever.
 */
export function parseDeepJson(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch (error) {
    if (!(error instanceof RangeError)) throw error;
    return JSON.parse(withoutDepths(json));
  }
}
