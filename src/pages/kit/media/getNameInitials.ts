const segmenter = new Intl.Segmenter(undefined, { granularity: 'grapheme' });

function firstCharacter(word: string): string {
  // The segmenter is slow, and a board shows dozens of initials at once.
  if (/^[a-z]{2}/i.test(word)) return word.charAt(0).toLocaleUpperCase();
  const [first] = segmenter.segment(word);
  return first?.segment.toLocaleUpperCase() ?? '';
}

/** Returns the first letters of the first and last words, for example "I" and "M" for "Ilse van der Maas". */
export function getNameInitials(name: string): string[] {
  const words = name.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word));
  const ends = words.length > 1 ? [words[0], words.at(-1)] : words;
  return ends.map((word) => firstCharacter(word?.replace(/^[^\p{L}\p{N}]+/u, '') ?? ''));
}
