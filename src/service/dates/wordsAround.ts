import { phrasePattern } from './PhraseRule';
import type { DayAndClock } from './readDayAndClock';

export const WEEKDAY =
  /(?:(?:mon|tues|wednes|thurs|fri|satur|sun)day|(?:mon|diens|donners|frei|sams|sonn)tag|mittwoch|domingo)(?!\p{L})/iuy;
/** The same with English abbreviations. */
export const ANY_WEEKDAY = new RegExp(
  `(?:${WEEKDAY.source}|(?:mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun)(?!\\p{L}))`,
  'iuy',
);
/**
 * Any other word than these after a day or time is what they describe, as in "Prepare for 9am meeting" and "Monday meeting
 * slides", or the surname of a person, as in "Sunday Adeyemi".
 */
export const OTHER_WORD = phrasePattern(
  String.raw` (?!(?:at|on|in|to|with|without|w|for|and|or|about|from|by|re|near|if|when|before|after|until|till|via|then|so|please|pls|instead|again|back|return\p{L}*|the|this|next)(?!\p{L}))\p{L}`,
  'iuy',
);

/** What a job begins with. Names and things that begin with "Sun" or "Sat" go on otherwise, as in "Sat nav" and "Sun cream". */
export const JOB =
  'pay|call|ring|phone|text|e-?mail|buy|order|print|send|post|wash|clean|tidy|pick|collect|drop|take|bring|get|fetch|book|make|bake|cook|finish|write|check|meet|pack|fix|return|update|review|submit|invoice|chase|plan|water|walk|feed|mow|shop|sew|visit|see|practi[sc]e|study|mark|hand|help|move|lift|view|look|load|unload|deliver|fit|install|paint|measure|do|go';

/** Matches any of the words in a text without accents. */
export const wordPattern = (words: string) => new RegExp(`(?<!\\p{L})(?:${words})(?!\\p{L})`, 'iu');

export const MOVED =
  'moved|rescheduled|postponed|pushed(?: back)?|verschoben|verlegt|deplacee?|decalee?|reportee?|movid[oa]|aplazad[oa]|spostat[oa]|rimandat[oa]|adiad[oa]|verzet|verplaatst|flytta[dt]';
/** As in "Move the dentist to Friday" and "Décaler la réunion à 15h", where the day or time is the new or the old one. */
export const MOVE = wordPattern(
  [
    MOVED,
    'move|reschedule|rebook|rearrange|bump|postpone|push|verschieben|verlegen|deplacer|decaler|reporter|avancer|mover|aplazar|posponer|adelantar',
    'spostare|rimandare|anticipare|mudar|adiar|remarcar|verzetten|verplaatsen|flytt[ae]?|presunout',
    'przeniesc|przelozyc|przesunac|перенести',
  ].join('|'),
);

export function matchesAt(pattern: RegExp, text: string, index: number): boolean {
  pattern.lastIndex = index;
  return pattern.test(text);
}

/** A phrase that could be a date, and the text around it. */
export interface PhraseInText extends DayAndClock {
  readonly text: string;
  readonly start: number;
  readonly before: string;
  /** The pattern must be sticky, also for `isFollowedBy`. */
  startsWith(pattern: RegExp): boolean;
  isFollowedBy(pattern: RegExp): boolean;
}

export function locatePhrase(text: string, start: number, phrase: DayAndClock): PhraseInText {
  return {
    ...phrase,
    text,
    start,
    before: text.slice(0, start),
    startsWith: (pattern) => matchesAt(pattern, text, start),
    isFollowedBy: (pattern) => matchesAt(pattern, text, phrase.end),
  };
}
