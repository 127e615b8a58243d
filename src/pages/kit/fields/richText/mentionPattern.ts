import { escapeRegExp } from 'es-toolkit';

export interface MentionMatch {
  /** The offset of the trigger character in the text. */
  leadOffset: number;
  /** The text after the trigger. */
  matchingString: string;
  /** The trigger and the text after it. */
  replaceableString: string;
}

export const MENTION_TRIGGER = '@';
/** Characters allowed directly before the trigger, in addition to whitespace and the start of the text. */
export const PRE_TRIGGER_CHARS = '(';
export const DEFAULT_PUNCTUATION = '.,*?$|#{}()^[]\\/!%\'"~=<>_:;';
export const LENGTH_LIMIT = 75;

export function createMentionsRegex(triggers: string, preTriggerChars: string, punctuation: string): RegExp {
  const [trigger, before, mark] = [triggers, preTriggerChars, punctuation].map(escapeRegExp);
  // A single space or punctuation mark may follow each letter, so a name can have several words.
  const letter = `[^${trigger}${mark}\\s](?:\\.[ |$]| |[${mark}]|)`;
  return new RegExp(`(^|\\s|[${before}])([${trigger}]((?:${letter}){0,${LENGTH_LIMIT}}))$`);
}

const defaultPattern = createMentionsRegex(MENTION_TRIGGER, PRE_TRIGGER_CHARS, DEFAULT_PUNCTUATION);

/** Finds the mention that is being typed at the end of the text. */
export function checkForMentions(text: string, pattern: RegExp = defaultPattern): MentionMatch | null {
  const match = pattern.exec(text);
  if (!match) return null;
  const [, lead = '', replaceableString = '', matchingString = ''] = match;
  return { leadOffset: match.index + lead.length, matchingString, replaceableString };
}
