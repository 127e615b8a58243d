import { hasExactTime } from './clockPhrases';
import { namesEvent } from './eventWords';
import { OTHER_WORD, type PhraseInText, WEEKDAY } from './wordsAround';

/** As in "Black Friday" and "Mrs Friday", which are a particular day or no day at all. */
const NAME_BEFORE =
  /(?<!\p{L})(?:black|good|cyber|easter|palm|ash|shrove|maundy|taco|casual|bank holiday|blue|bloody|manic|stormy|meatless|pancake|bowl|super|patch|fat|giving|freaky|stir-up|mothering|remembrance|small business|throwback|happy|tgi|(?<= )god it['’]?s|v|schwarzer|m(?:rs?|s)\.?|santo|placido|uber-?nachste[nr]?) $/iu;
/** The same for abbreviations, as in "Messiah Good Fri 3pm", but not in "Bins blue Weds". */
const FEAST_BEFORE =
  /(?<!\p{L})(?:good|easter|palm|ash|shrove|maundy|mothering|remembrance|bank hol(?:iday)?|cyber|patch) $/iu;
/** The straight marks also stand for inches, feet and apostrophes, so these must begin and end a word. */
const QUOTATION =
  /(?<![^\s([])(?:"(?=\S)[^"]*\S"|'(?=\S)[^']*\S')(?![\p{L}\p{N}])|[“”„][^“”]+[“”]|‘[^‘’]+’(?!\p{L})|《[^《》]+》|«[^«»]+»|»[^«»]+«|「[^「」]+」|『[^『』]+』/gu;
/** As in "1st Monday of February", which is another day than the next Monday. */
const COUNT_BEFORE =
  /(?<!\p{L})(?:(?<!\d)[1-5](?:st|nd|rd|th|\.)|first|second|third|fourth|fifth|last|fortnight|(?:erst|zweit|dritt|viert|letzt)e[rnms]?) $/iu;
const ENGLISH_WEEKDAY = /(?:mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun)(?:day|nesday|urday)?(?!\p{L})/iuy;
/** As in "12 May Street", but not in "Saturday road trip", and as in "Tuesday after next". */
const NAME_AFTER =
  / (?:Street|Avenue|Road|Lane|Square|Terrace|Crescent|Gardens|Grove|(?:Court|Drive|Way|Place|Close)(?! +(?:to|home|\d))(?! +\p{Lu})|after next|week|en (?:8|15|huit|quinze)|Caddesi|Sokak|Sokagi|Bulvari|Meydani|(?<=\. )(?:ter|utca)|[Gg]ras|des [Cc]endres|dell['’][Aa]ngelo|[Ss]ant[ao]|de (?:[Pp]aques|[Pp]entecote|l['’][Aa]scension|[Pp]ascua|[Rr]esurreccion|[Rr]amos|[Cc]eniza|[Cc]arnaval))(?!\p{L})/uy;
/** As in "Sunday Times", "Sunday school", "Wednesday Addams" and "Saturday Night Live". */
const TITLE_AFTER =
  / (?:(?<=Sunday )[Pp]apers|[Ff]eeling|[Mm]otivation|[Vv]ibes|(?<=[Ww]ednesday )[Ww]isdom|(?<=[Ss]unday )[Rr]oast recipe|Times|Telegraph|Addams|Riley|Ticket|Murder Club|(?<=[Ss]unday )(?:[Ss]chool|[Ll]eague)(?!.*\d(?:[:.]\d\d| ?[ap]m))|(?<=[Ss]aturday )(?:girl|boy)|(?<=Night )(?:Live|Fever|Football|Lights))(?!\p{L})/uy;
/** As in "Friday on My Mind chords". */
const MUSIC_AFTER = / (?:(?:\p{L}+ )?\p{Lu}.* )?(?:chords|tabs|lyrics|cover)(?!\p{L})/uy;
/** As in "Tomorrow night's dinner". */
const OWNER_AFTER = / (?:morning|afternoon|evening|night|lunch)['’]s(?!\p{L})/iuy;
/** As in "Watch Wednesday season 2" and "Learn Friday I'm in Love", where the day is or begins a name. */
const WORK_BEFORE = /^(?:(?:re-?)?watch|stream|read|learn|listen to) $/iu;
/** Well-known names of newspapers, programmes and films. */
const FILM =
  /The Day After Tomorrow|(?<=Ruby )Tuesday|(?<=The )(?:Tonight|Tomorrow)(?= \p{Lu})|Tomorrow (?=Never|War)|Tonight (?=Show)|Today (?=FM|[Ss]how|[Pp]rogramme)|(?<=(?:USA|Psychology) )Today|(?<=(?:Mail|Sun) )on Sunday|in 80 Days|3:10 to Yuma|Friday I['’]?m [Ii]n [Ll]ove/uy;
/** As in "Email Jan 12 files" and "Call Jan 9", where the month is somebody's name. */
const GIVE_BEFORE =
  /^(?:give|send|e-?mail|text|ask|tell|show|bring|lend|hand|offer|get|call|ring|phone|meet|pay|see) $/iu;
const PERSON = /(?:jan|april|may|june) +(?:\d|1[0-2])(?!\d)/iy;
/** As in "Call Sunday Adeyemi" and "CV Sunday Adeyemi". */
const PERSON_BEFORE =
  /(?<!\p{L})(?:with|cv|candidate|applicant|patient|client|tenant|witness|player|referee|striker|prof|rev|pastor|chief)\.? $|^(?:call|ring|phone|text|message|ask|tell|thank|invite|hire|sign|remind) $/iu;
const SURNAME = / \p{Lu}\p{Ll}/uy;
/** As in "Sunday Adeyemi contract". */
const PERSONAL_AFTER =
  / \p{Lu}\p{Ll}+(?:['’]s)? (?:interview|contract|cv|offer|visa|payslip|references?|passport|onboarding|appraisal|discharge)(?!\p{L})/uy;
/** As in "Interview Sunday Adeyemi". These rarely take place on a Sunday. */
const OFFICE_BEFORE = /(?<!\p{L})(?:interview|letter|contract|visa|payslip|reference|statement) $/iu;
/** As in "Sunday Adeyemi: check references". */
const HEADING = /(?: \p{Lu}\p{Ll}+)+:/uy;
/** As in "Sunday Adeyemi – designer", where the name is a whole title, but not in "Sunday Lunch". */
const NAME_ONLY = /(?: \p{Lu}\p{Ll}+){1,2}(?: *$| [–-] )/uy;

/** As in `Essay "Blue Monday"`, which names a text. */
function isQuoted(text: string, start: number): boolean {
  return Array.from(text.matchAll(QUOTATION)).some(
    ({ index, 0: quotation }) => index < start && start < index + quotation.length,
  );
}

/** As in "High Noon", "Midnight in Paris", "Midnight Sun" and "After Midnight", but not in "Noon lunch". */
function isCapitalNoon(text: string, start: number, end: number): boolean {
  const phrase = text.slice(start, end);
  if (/^(?:(?:After|Before) Midnight|Midnight Sun)$/.test(phrase)) return true;
  return /^(?:Noon|Midnight)$/.test(phrase) && (start > 0 || /^ (?:in |\p{Lu})/u.test(text.slice(end)));
}

/** As in "Monday Monday" and "Tonight Tonight". */
function isRepeated(text: string, start: number, end: number): boolean {
  const phrase = text.slice(start, end).toLowerCase();
  const [before, after] = [text.slice(0, start).toLowerCase(), text.slice(end).toLowerCase()];
  // "SAT sat 8am" is an exam on Saturday.
  return (
    (before.endsWith(`${phrase} `) && !text.slice(0, start).endsWith('SAT ')) ||
    after.startsWith(` ${phrase}`)
  );
}

/** As in "Drop the package at 1620 NW 23rd", unlike in "Drive up North 15th". */
const STREET_BEFORE = /(?<!\p{L})(?:[NS][EW]|(?<=(?:\d|on|at) )(?:[NSEW]|North|South|East|West))\.? $/u;

/** Whether words that could be a date are part of the name of a person, place, work or other day. */
export function isPartOfName(phrase: PhraseInText): boolean {
  const { text, start, before, day, clock, end, startsWith, isFollowedBy } = phrase;
  if (isQuoted(text, start) || isCapitalNoon(text, start, end) || isRepeated(text, start, end)) return true;
  if (startsWith(/\d\d?(?:st|nd|rd|th)/iy) && STREET_BEFORE.test(before)) return true;
  if (startsWith(FILM) || (day && isFollowedBy(OWNER_AFTER))) return true;
  if (day?.kind && isFollowedBy(NAME_AFTER)) return true;
  const isLast = end >= text.trimEnd().length;
  if (startsWith(PERSON) && GIVE_BEFORE.test(before)) return isLast || isFollowedBy(OTHER_WORD);
  // As in "Fete bank holiday Monday 31 May".
  if (day?.isYearly) return false;
  if (startsWith(ENGLISH_WEEKDAY) && (COUNT_BEFORE.test(before) || FEAST_BEFORE.test(before))) return true;
  if (!startsWith(WEEKDAY)) return false;
  if (NAME_BEFORE.test(before) || COUNT_BEFORE.test(before) || isFollowedBy(TITLE_AFTER)) return true;
  if (hasExactTime(clock)) return false;
  if (isFollowedBy(MUSIC_AFTER)) return true;
  if (WORK_BEFORE.test(before) || (PERSON_BEFORE.test(before) && isFollowedBy(SURNAME))) return true;
  if (startsWith(/Sunday/y) && OFFICE_BEFORE.test(before) && isFollowedBy(SURNAME)) return true;
  // German nouns have a capital, too, as in "Montag Mathe Test".
  if (start > 0 || !startsWith(/\p{L}+day(?!\p{L})/iuy)) return false;
  return (
    isFollowedBy(HEADING) || isFollowedBy(PERSONAL_AFTER) || (isFollowedBy(NAME_ONLY) && !namesEvent(text))
  );
}
