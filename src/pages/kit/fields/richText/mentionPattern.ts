import { escapeRegExp } from 'es-toolkit';

export interface MentionMatch {
  /** Where the trigger starts in the text. */
  leadOffset: number;
  /** What follows the trigger. */
  matchingString: string;
  /** The trigger with what follows it. */
  replaceableString: string;
}

export const MENTION_TRIGGER = '@';
/** May stand right before the trigger, as the start of the text and a blank may. */
export const PRE_TRIGGER_CHARS = '(';
export const DEFAULT_PUNCTUATION = '.,*?$|#{}()^[]\\/!%\'"~=<>_:;';
export const LENGTH_LIMIT = 75;

export function createMentionsRegex(triggers: string, preTriggerChars: string, punctuation: string): RegExp {
  const [trigger, before, mark] = [triggers, preTriggerChars, punctuation].map(escapeRegExp);
  // Names of several words stay one query: a blank or a mark may join two letters.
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
