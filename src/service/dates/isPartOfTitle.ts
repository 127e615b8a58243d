import { addMonths, startOfDay } from 'date-fns';
import { hasExactTime } from './clockPhrases';
import type { DateContext } from './days';
import { isUnlikelyDay } from './isUnlikelyDay';
import { phrasePattern } from './PhraseRule';
import type { DayAndClock } from './readDayAndClock';

/** As in "Black Friday" and "Mrs Friday", which are a particular day or no day at all. */
const NAME_BEFORE =
  /(?<!\p{L})(?:black|good|cyber|easter|palm|ash|shrove|maundy|taco|casual|bank holiday|ruby|blue|bloody|manic|stormy|meatless|pancake|bowl|schwarzer|m(?:rs?|s)\.?|santo|placido|uber-?nachste[nr]?) $/iu;
/** The straight marks also stand for inches, feet and apostrophes, so these must begin and end a word. */
const QUOTATION =
  /(?<![^\s([])(?:"(?=\S)[^"]*\S"|'(?=\S)[^']*\S')(?![\p{L}\p{N}])|[“”„][^“”]+[“”]|‘[^‘’]+’(?!\p{L})|《[^《》]+》|«[^«»]+»|»[^«»]+«|「[^「」]+」|『[^『』]+』/gu;
/** As in "1st Monday of February", which is another day than the next Monday. */
const COUNT_BEFORE =
  /(?<!\p{L})(?:(?<!\d)[1-5](?:st|nd|rd|th|\.)|first|second|third|fourth|fifth|last|(?:erst|zweit|dritt|viert|letzt)e[rnms]?) $/iu;
const WEEKDAY =
  /(?:(?:mon|tues|wednes|thurs|fri|satur|sun)day|(?:mon|diens|donners|frei|sams|sonn)tag|mittwoch|domingo)(?!\p{L})/iuy;
/** Any other word after "for" and a day or time is what they describe, as in "Prepare for 9am meeting". */
const OTHER_WORD = phrasePattern(
  String.raw` (?!(?:at|on|in|to|with|without|w|for|and|or|about|from|by|re|near|if|when|before|after|until|till|via|then|so|please|pls|instead|again|the|this|next)(?!\p{L}))\p{L}`,
  'iuy',
);
/** As in "Move the dentist to Friday" and "Catch the 3:30 bus". */
const TITLE_BEFORE = /(?<!\p{L})(?:to|auf|an?|the) +$/iu;
/** As in "Buy vitamin A tomorrow", where "A" is no article. */
const LETTER_BEFORE = /\p{L} +A +$/u;
/** As in the file number "4 C 11/26". */
const NUMBER_BEFORE = /\d ?\p{Lu}\p{L}{0,3} +$/u;
const SHORT_DATE = /\d\d?\/\d\d?(?![\d/])/y;
/** As in "2 weeks before Jan 15", which is another day. */
const SPAN_BEFORE =
  /(?<!\p{L})(?:minute|min|hour|day|week|month|year|stunde|tag|woche|monat|jahr)(?:s|e|n|en)? +$/iu;
/** As in "Not paid since Monday", which is a past day. */
const SINCE_BEFORE =
  /(?<!\p{L})(?:since|seit|depuis|sinds|siden) +(?:(?:the|dem|der|le|la|de|den|het) +)?$/iu;
/** As in "Born May 12, 1987". Texts with later years are read as dates, which are in the past or not. */
const OLD_YEAR = /,? +(?:de +)?1(?:[89]\d|[0-7][6-9])\d(?![\p{L}\p{N}])/uy;
/** As in "Ask Ann if Tuesday works" and "Compte rendu de lundi". */
const ABOUT_BEFORE =
  /(?<!\p{L})(?:about|re:?|regarding|whether|if|that|dass|que|wegen|ob|(?<!(?:nha|bac) )si|(?<!partir )de) +(?:the |el )?$/iu;
const MOVED =
  'moved|rescheduled|postponed|pushed(?: back)?|verschoben|verlegt|deplacee?|decalee?|reportee?|movid[oa]|aplazad[oa]|spostat[oa]|rimandat[oa]|adiad[oa]|verzet|verplaatst|flytta[dt]';
/** As in "Call Ann about 3pm Friday" and "Train de 8h12 demain", where the word belongs to the time. */
const TIME = /\d\d?(?:[:.]\d\d(?!\.)| ?(?:[ap]m|h|uhr)(?!\p{L}))/iuy;
/** As in "5 vor halb 9". */
const MINUTES_BEFORE = /\d +(?:vor|nach|to|past) +$/iu;
/** As in "Afspraak verzet van maandag naar woensdag". */
const MOVED_BEFORE = new RegExp(`(?<!\\p{L})(?:${MOVED}) +(?:van|da|fran|fra) +$`, 'iu');
/** As in "Confirm Thursday with Bill", at the start of a title. */
const CONFIRM_BEFORE =
  /^(?:confirm|cancel|suggest|propose|confirmer|annuler|proposer|confirmar|cancelar|anular|proponer) +$/iu;
/** As in "Move Friday call to Monday" and "Push 3pm to 3:30". */
const MOVE_BEFORE = /^(?:move|push|reschedule|postpone|swap) $/iu;
/** As in "Thank Ann for Saturday" and "Swap Friday for Saturday". */
const THANKS_BEFORE = /(?<!\p{L})(?:thanks?|apologi[sz]e|sorry)(?!\p{L})|^swap \S+ +$/iu;
/** As in "Freitag frei nehmen", "Take Friday off" and "Meeting Monday cancelled". */
const CONFIRM_AFTER =
  / (?:bestatigen|absagen|vorschlagen|frei ?(?:nehmen|halten|machen)|off|abgesagt|cancell?ed|annule[es]*|fallt aus)(?!\p{L})/iuy;
/** As in "Read Luke 4:16". Appointments are rarely at such minutes. */
const VERSE_BEFORE =
  /(?<!\p{L})(?:genesis|exodus|psalms?|matt(?:hew|haus)|mark(?:us)?|luke|lu[kc]as|john|johannes|juan|jean|acts|romans|corinthians) +$/iu;
const VERSE = /\d\d?:\d[1-46-9]/y;
const BEFORE = /(?:before|after|vor|nach) /iy;
const TARGET = /(?:to|auf|au|al?|para|naar|till?|na|на) /iuy;
/** As in "12 May Street", but not in "Saturday road trip", and as in "Tuesday after next". */
const NAME_AFTER =
  / (?:Street|Avenue|Road|Lane|Square|Close(?! +\p{L})|after next|week|en (?:8|15|huit|quinze)|Caddesi|Sokak|Sokagi|Bulvari|Meydani|(?<=\. )(?:ter|utca)|[Gg]ras|des [Cc]endres|dell['’][Aa]ngelo|[Ss]ant[ao]|de (?:[Pp]aques|[Pp]entecote|l['’][Aa]scension|[Pp]ascua|[Rr]esurreccion|[Rr]amos|[Cc]eniza|[Cc]arnaval))(?!\p{L})/uy;
/** As in "Sunday Times", "Sunday school", "Wednesday Addams" and "Saturday Night Live". */
const TITLE_AFTER =
  / (?:Times|Telegraph|Addams|Murder Club|(?<=[Ss]unday )[Ss]chool|(?<=Night )(?:Live|Fever|Football|Lights))(?!\p{L})/uy;
/** As in "Watch Wednesday season 2" and "Learn Friday I'm in Love", where the day is or begins a name. */
const WORK_BEFORE = /^(?:(?:re-?)?watch|stream|read|learn|listen to) $/iu;
const FILM = /The Day After Tomorrow/y;
/** As in "Email Jan 12 files", where the month is the name of who receives something. */
const GIVE_BEFORE = /^(?:give|send|e-?mail|text|ask|tell|show|bring|lend|hand|offer|get) $/iu;
const PERSON = /(?:jan|april|may|june) +\d/iy;
/** As in "between 8 and 10 January". */
const BETWEEN_BEFORE = /(?<!\p{L})(?:between|zwischen|entre|tra|fra) \S+ (?:and|und|et|y|e) $/iu;
/** As in "Conference 12, 13 and 14 May", which begins earlier. */
const LIST_BEFORE = /\d(?:st|nd|rd|th|\.)? *(?:&|\+|(?:and|or|und|oder|et|ou|y|o|e) ) *$/iu;
/** As in "Friday the 13th" and "Vendredi 13", if the next Friday is another day. */
const NUMBER_AFTER =
  / (?:(?:(?:the |der |den )?\d\d?(?:st|nd|rd|th|\.)|13)(?![\p{L}\d]| (?!(?:at|with|for|um|mit|a)(?!\p{L}))\p{L})|(?:der |y )13(?!\d))/iuy;
/** As in "A principios de la semana que viene", which leaves the day open. */
const PERIOD_BEFORE =
  /(?<!\p{L})(?:anfang|mitte|ende|debut|milieu|fin|principios|mediados|finales|inizio|meta|fine|inicio|meados|final|fim|begin|midden|eind|koniec|poczatku|polowie|slutet|borjan|mitten|slutningen|slutten|konci|конце|начале|середине)(?: (?:d[ei]|a[vf]))? +$/iu;
/** As in "Marathon in 3:30", which is how long something takes. */
const DURATION_BEFORE = /(?<!\p{L})(?:in|under|unter|onder|en|em|sous|sotto) +$/iu;
const PLAIN_TIME = /\d\d?:\d\d/y;
/** As in "Letter of December 15" and "Rechnung vom 12.12.", but not in "the evening of December 15". */
const DATED_BEFORE =
  /(?<!\p{L})(?:(?<!(?:morning|afternoon|evening|night|day|week|eve|end|start) )of|dated|from|vom|van|des|du|del|z(?: dnia)?|от|від) +$/iu;
/** With a day, these words usually tell which one of several things is meant, as in "the email from Friday". */
const FROM = /(?:from|vo[nm]|van|fran|fra|du|del) /iy;
const MOVE = new RegExp(
  `(?<!\\p{L})(?:${MOVED}|move|reschedule|postpone|push|verschieben|verlegen|deplacer|decaler|reporter|mover|aplazar|spostare|rimandare|mudar|adiar|verzetten|verplaatsen|flytt[ae]?|przeniesc|przelozyc|перенести)(?!\\p{L})`,
  'iu',
);
/** As in "Meeting on Monday moved to Wednesday", where the first day is the old one. */
const MOVED_AFTER = phrasePattern(
  `.*(?<!\\p{L})(?:${MOVED}) (?:to|auf|au?|al?|naar|till) | auf .*(?:verschoben|verlegt|verschieben|verlegen)(?!\\p{L})`,
  'iuy',
);
/** As in "Wednesday instead of Monday" and "not Friday but Monday". */
const INSTEAD_BEFORE =
  /(?<!\p{L})(?:instead of|rather than|not|but|(?:an)?statt|nicht|sondern|au lieu d[eu]|pas|mais|en (?:vez|lugar) del?|no|sino|invece (?:di|che)|non|in plaats van|niet|maar|em vez d[aeo]) +$/iu;
/** These words can also mean something else, as in "Change the sheets Friday to Sunday". */
const CHANGE = /(?<!\p{L})(?:changed?|shift(?:ed)?|cambiar)(?!\p{L})/iu;

function matchesAt(pattern: RegExp, text: string, index: number): boolean {
  pattern.lastIndex = index;
  return pattern.test(text);
}

/** As in `Essay "Blue Monday"`, which names a text. */
function isQuoted(text: string, start: number): boolean {
  return Array.from(text.matchAll(QUOTATION)).some(
    ({ index, 0: quotation }) => index < start && start < index + quotation.length,
  );
}

/** Whether words that could be a date say what the task is rather than when it is due. */
export function isPartOfTitle(
  text: string,
  start: number,
  { day, clock, end }: DayAndClock,
  isRange: boolean,
  context: DateContext,
): boolean {
  const { now } = context;
  if (isQuoted(text, start) || isUnlikelyDay(text, start, { day, clock, end }, context)) return true;
  const before = text.slice(0, start);
  const startsWith = (pattern: RegExp) => matchesAt(pattern, text, start);
  if (TITLE_BEFORE.test(before) && !LETTER_BEFORE.test(before)) return true;
  if (startsWith(SHORT_DATE) && NUMBER_BEFORE.test(before)) return true;
  if (SINCE_BEFORE.test(before) || (day?.isYearly && matchesAt(OLD_YEAR, text, end))) return true;
  if (BETWEEN_BEFORE.test(before) || (day?.kind && matchesAt(NAME_AFTER, text, end))) return true;
  if (startsWith(BEFORE) && SPAN_BEFORE.test(before)) return true;
  // With a weekday, as in "Minutes of Monday meeting".
  const isDated = day?.kind === 'date' || (day?.kind === 'weekday' && matchesAt(OTHER_WORD, text, end));
  if (isDated && !hasExactTime(clock) && DATED_BEFORE.test(before)) return true;
  if (startsWith(WEEKDAY) && NAME_BEFORE.test(before)) return true;
  if (startsWith(WEEKDAY) && (COUNT_BEFORE.test(before) || matchesAt(TITLE_AFTER, text, end))) return true;
  if (
    startsWith(FILM) ||
    ((startsWith(WEEKDAY) || startsWith(/Tomorrow(?= )/y)) &&
      !hasExactTime(clock) &&
      WORK_BEFORE.test(before))
  )
    return true;
  if (startsWith(PERSON) && GIVE_BEFORE.test(before) && matchesAt(OTHER_WORD, text, end)) return true;
  if (CONFIRM_BEFORE.test(before) || (startsWith(VERSE) && VERSE_BEFORE.test(before))) return true;
  if (day?.kind && startsWith(/for /iy) && THANKS_BEFORE.test(before)) return true;
  if (MOVE_BEFORE.test(before) && end < text.trimEnd().length) return true;
  if (startsWith(PLAIN_TIME) && DURATION_BEFORE.test(before)) return true;
  if (day && /week|month|year/.test(day.grain) && PERIOD_BEFORE.test(before)) return true;
  if (MINUTES_BEFORE.test(before) || MOVED_BEFORE.test(before)) return true;
  if (day && ((ABOUT_BEFORE.test(before) && !startsWith(TIME)) || matchesAt(CONFIRM_AFTER, text, end)))
    return true;
  if (day?.kind === 'date' && LIST_BEFORE.test(before)) return true;
  if (day?.kind === 'weekday' && !clock && matchesAt(NUMBER_AFTER, text, end)) return true;
  if (INSTEAD_BEFORE.test(before) || (day && matchesAt(MOVED_AFTER, text, end))) return true;
  if ((day ?? clock?.isInterval) && startsWith(FROM) && MOVE.test(text)) return true;
  // As in "Move Ann's 3pm to 4pm".
  if (!day && clock?.isInterval && MOVE.test(before) && text.slice(start, end).includes(' to ')) return true;
  if (isRange) return MOVE.test(text) || (startsWith(FROM) && CHANGE.test(text));
  if (day && startsWith(TARGET) && (MOVE.test(text) || CHANGE.test(text))) return true;
  // "From January 4" is a start if that day is near, and otherwise the past day of a letter.
  const isStart = day?.kind === 'date' && day.date >= startOfDay(now) && day.date < addMonths(now, 6);
  if (day?.kind && !hasExactTime(clock) && startsWith(FROM) && !(isStart && startsWith(/from /iy)))
    return true;
  if (day && hasExactTime(clock)) return false;
  return startsWith(/for /iy) && /\p{L} +$/u.test(before) && matchesAt(OTHER_WORD, text, end);
}
