import { once } from 'es-toolkit';

export interface EmojiEntry {
  emoji: string;
  searchTerms: readonly string[];
}

const SKIN_TONES_GROUP = 2;
/** Knows composed emojis, such as families and flags. A variable: the compiler's target is older than the flag. */
const UNICODE_SETS: string = 'v';
const ONE_EMOJI = new RegExp('^\\p{RGI_Emoji}$', UNICODE_SETS);

export function isOneEmoji(text: string): boolean {
  return ONE_EMOJI.test(text);
}

/** The names are heavy: they load with the first picker that opens. */
export const loadEmojiEntries = once(async (): Promise<readonly EmojiEntry[]> => {
  const { default: emojis } = await import('emojibase-data/en/compact.json');
  return emojis
    .filter(({ group }) => group !== undefined && group !== SKIN_TONES_GROUP)
    .map(({ unicode, label, tags = [] }) => ({
      // The table marks some as pictures that are pictures anyway; other programs write them without.
      emoji: isOneEmoji(unicode) ? unicode : unicode.replace(/\uFE0F$/, ''),
      searchTerms: [...new Set([label, ...tags])],
    }));
});

export function findEmojis(entries: readonly EmojiEntry[], search: string): readonly EmojiEntry[] {
  if (isOneEmoji(search)) return [{ emoji: search, searchTerms: [] }];
  return entries.filter(({ searchTerms }) =>
    searchTerms.some((term) => term.toLocaleLowerCase().includes(search)),
  );
}
