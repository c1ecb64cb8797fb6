/**
 * Stands in for the chat library's search for look-alike letters in names, which tries thousands of them
 * for each member of each room and so held up every start. No screen asks whose names look alike.
 */
export default function sameText(text: string) {
  return text;
}
