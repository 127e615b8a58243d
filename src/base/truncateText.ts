/** Returns the start of a text, at most `maxLength` UTF-16 units long, without splitting a character. */
export function truncateText(text: string, maxLength: number): string {
  if (text.length <= maxLength) return text;
  return text.slice(0, new Intl.Segmenter().segment(text).containing(maxLength)?.index);
}
