import type { TZDate } from '@date-fns/tz';
import { addDays, addWeeks, isSameDay, isWeekend, set } from 'date-fns';
import { maxBy, sumBy } from 'es-toolkit';
import { hasExactTime, type TimeOfDay } from './clockPhrases';
import { createDateItem, type DateItem } from './DateItem';
import { NO_DAY_AFTER, OTHER_DAY, TO } from './dayPhrases';
import type { DateContext, Day } from './days';
import { dropDescribingDays } from './dropDescribingDays';
import { TIMED_THING, USUAL_HOURS } from './eventWords';
import { findOtherLanguages } from './findOtherLanguages';
import { foldAccents } from './foldAccents';
import { FOREIGN_DEPARTURE } from './foreignEventWords';
import { hideNames } from './hideNames';
import { hidePlaces } from './hidePlaces';
import { isPartOfTitle } from './isPartOfTitle';
import { isRepetition } from './isRepetition';
import { phrasePattern } from './PhraseRule';
import {
  type AllPhrases,
  chooseInPart,
  type DayAndClock,
  getPhrases,
  readClockAfterDay,
  readDay,
  readDayAndClock,
  readTimeDetails,
} from './readDayAndClock';
import { findRangeEnds, readDayRange } from './readDayRange';
import { fromTimeZone } from './timeZones';
import { namesUnreadDay } from './unreadDays';
import { JOB, locatePhrase, OTHER_WORD } from './wordsAround';

/**
 * A phrase starts only after whitespace, an opening bracket, a comma or a semicolon, so the label "#monday"
 * is not a date. The comma in "1,5 h" is part of a number.
 */
const WORD_START = /(?<=^|[\s([,;])(?<!\d,(?=\d))\S/g;
/** For languages without spaces between words. Labels and lists start with "#" and "/". */
const CHARACTER_START = /(?<![\w.:/]|(?:^|\s)[#/]\S*)\S/g;

/** A deadline at midnight belongs to the day that it ends. */
const LAST_MINUTE = { hours: [23], minutes: 59 } as const;

/** Returns the first interpretation that is in the future, or the most likely one if all are in the past. */
function resolve(
  day: Day | undefined,
  clock: TimeOfDay | undefined,
  now: TZDate,
  isAtNight: boolean,
): TZDate {
  const first = day?.date ?? now;
  const days = [first];
  if (day?.next) days.push(day.next);
  if (day?.isWeekly) days.push(addWeeks(first, 1));
  if (!day && !clock?.isToday) days.push(addDays(first, 1));
  const at = (date: TZDate, hours: number) =>
    fromTimeZone(
      set(date, { hours, minutes: clock?.minutes ?? 0, seconds: 0, milliseconds: 0 }),
      clock?.timeZone,
    );
  // On a Wednesday afternoon, "Car service Wed 8.30" and "Call 11-11:30" are not in the same evening.
  const isLate = (hour: number, index: number) =>
    index > 0 &&
    (hour >= 21 && !day
      ? clock?.isInterval || !(isAtNight || now.getHours() >= 18)
      : hour >= 20 && (day?.isWeekly || clock?.isInterval));
  const hours = clock?.hours.filter((hour, index) => !isLate(hour, index));
  const candidates = clock?.isFirstLikely
    ? clock.hours.flatMap((hour) => days.map((date) => at(date, hour)))
    : days.flatMap((date) => hours?.map((hour) => at(date, hour)) ?? date);
  const found = candidates.find((date) => date > now) ?? candidates[0] ?? first;
  // "Tonight at 2" is after midnight.
  const isNextNight = found < now && isSameDay(found, now) && found.getHours() < 6 && clock && !day?.kind;
  return isNextNight ? addDays(found, 1) : found;
}

/** Connects the days or times of a list, as in "Tuesday or Wednesday" and "at 9 and 21:00". */
const AND = phrasePattern(
  String.raw`,? (?:and|n(?= (?:mon|tue|wed|thu|fri|sat|sun))|und|et|y|e|i|и|і|та|si|es|ja|ve|va|dan|a(?= \p{L}{2,3}\.? \d)|och|og|en|or|oder|ou|eller|или|або|lub|o(?= \p{L})) (?=\S)| ?[&+] ?(?=\S)|/(?=\p{L})`,
  'iuy',
);
/** Without a comma in "Pills 8am 2pm". */
const COMMA = /, *| +(?=\d\d?(?::\d\d)?(?:[ap]m| ?uhr| ?uur|h)(?!\p{L}))/iuy;
/** Before the abbreviations in "Gym Mo Mi Fr 18 Uhr". */
const SHORT_WORDS =
  / +(?!for |by |before )(?=(?:mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun(?! cream))(?!\p{L})|(?:(?:\p{L}{2,3}|tues|weds|thurs?)\.? +)*(?:\p{L}{2,3}|tues|weds|thurs?)\.?(?: +\d| (?:this|next) week| *$))/iuy;
const NEXT_HOUR = /\d\d?(?=, *\d| ?& ?\d| (?:and|und|et|y|e|i|og|och|en|or|oder|ou) \d)/iuy;
const LAST_NUMBER = /\d\d?(?![\p{L}\p{N}]|[.:]\p{N}| \p{L})/uy;

function matchAt(pattern: RegExp, text: string, index: number): number | null {
  pattern.lastIndex = index;
  return pattern.test(text) ? pattern.lastIndex : null;
}

/** As in "Chem checks 6am and 6pm tomorrow". */
const areBothTimes = (last: DayAndClock, next: DayAndClock) =>
  !(last.day && next.day) && hasExactTime(last.clock) && hasExactTime(next.clock);

/** Reads the later hours in "at 8, 12 and 18". */
function readHour(text: string): TimeOfDay {
  const hour = Number(text);
  const hours = hour > 12 ? [hour] : hour < 7 ? [hour + 12, hour] : [hour, hour + 12];
  return { hours, minutes: 0 };
}

/** Reads the day or time that follows another one in a list. */
function readNextInList(text: string, last: DayAndClock, context: DateContext, phrases: AllPhrases) {
  const start = matchAt(AND, text, last.end);
  if (start === null) {
    // After a comma, another kind of phrase can be part of the same date, or begin a new sentence.
    const getKind = ({ day, clock }: DayAndClock) => (day ? day.kind : hasExactTime(clock) && 'time');
    const kind = getKind(last);
    const afterComma =
      (kind === 'weekday' || hasExactTime(last.clock) ? matchAt(COMMA, text, last.end) : null) ??
      (kind === 'weekday' ? matchAt(SHORT_WORDS, text, last.end) : null);
    if (afterComma === null) return null;
    const hourEnd = hasExactTime(last.clock) ? matchAt(NEXT_HOUR, text, afterComma) : null;
    if (hourEnd !== null) return { clock: readHour(text.slice(afterComma, hourEnd)), end: hourEnd };
    const next = readDayAndClock(text, afterComma, context, phrases);
    return next && (getKind(next) === kind || areBothTimes(last, next)) ? next : null;
  }
  const next = readDayAndClock(text, start, context, phrases);
  // "Tonight" is a day too, as in "tonight and tomorrow".
  if (next && (next.day ? (last.day ?? last.clock?.isToday) : last.clock)) return next;
  if (next && areBothTimes(last, next)) return next;
  // As in "at 7:30 or 8" and "January 5 or 6".
  const end = last.clock || last.day?.kind === 'date' ? matchAt(LAST_NUMBER, text, start) : null;
  return end === null ? null : { clock: last.clock && readHour(text.slice(start, end)), end };
}

const THINGS_AFTER_DAY = [
  'nav phone dish prep test exam tutor score down cheri cream hat glasses screen shade lotion lounger bed lamp umbrella',
  'blind room roof visor block exposure damage dress protection safety tan burn spot dried flower catcher allergy rash',
  'salutation porch dial bowl icon emoji logo illustration awning',
].flatMap((words) => words.split(' '));
/** Rejects a short weekday that is part of another thing, as in "sat nav", "Mon Cheri" and "Sun loungers". */
const NO_DAY_BEFORE = `(?! (?:${THINGS_AFTER_DAY.map(
  (word) => `[${word.charAt(0).toUpperCase()}${word.charAt(0)}]${word.slice(1)}`,
).join('|')})s?(?!\\p{L}))`;
const SHORT_DAY = `${NO_DAY_AFTER}(?:[Mm]on|[Tt]ue|[Ww]ed|[Tt]hu|[Ff]ri|[Ss]at|[Ss]un)${NO_DAY_BEFORE}`;

/** Matches a text after which "sun" is the star, as in "Plant for full sun", "Buy a hat for sun" and "Book winter sun". */
const NO_SUNDAY_AFTER =
  '(?<!(?<!\\p{L})(?:yellow|capri|in|of|on|to|near|from|for|into|under|against|and|or|with|without|some|more|less|much|little|enough|no|full|partial|direct|low|[Hh]ot|get|needs?|setting|moon|stars|[Ss]olar .*|bright|strong|rising|midnight|morning|evening|winter|summer|spring|autumn|holiday|catch|enjoy|avoid|draw|paint) )';

/** Where an English short weekday can hardly be another word. */
const SHORT_WEEKDAY = new RegExp(
  [
    // As in "Dentist fri", but not in "Card for the newly wed".
    String.raw`(?<=\p{L}.* \(?)${NO_DAY_AFTER}(?:(?:(?:for|from) )?(?:mon|tue|wed|thu|fri|sat)|${NO_SUNDAY_AFTER}sun)(?= *$| x ?\d| [\p{Sc}(:;–-]| \p{Extended_Pictographic}|[:;,.)!?]+(?!\S))`,
    // As in "Lunch fri w Dana" and "Reading Wed upstairs".
    String.raw`(?<=\p{L}.* )(?=mon|sat|[Tt]ue|[Ww]ed|[Tt]hu|[Ff]ri)${SHORT_DAY}(?= \p{L}| \d)`,
    // As in "Lunch sun with Ann", but not in "Rest in the sun with Ann".
    String.raw`(?<=\p{L}.* )${NO_SUNDAY_AFTER}(?=[Ss]un)${SHORT_DAY}(?= (?:w|with|at|to|for|re|from|by|if|unless|weather|after|before|${JOB})(?!\p{L}))`,
    // As in "Brunch sun 11 at the pier", but not in "Cream sun 50".
    String.raw`(?<=\p{L}.* )${NO_SUNDAY_AFTER}(?=[Ss]un)${SHORT_DAY}(?= (?!30|50)\d)`,
    // As in "Brunch 11am sun", but not in "Rest in the sun".
    String.raw`(?<=(?:\d(?:[:.]\d\d| ?[ap]m)|noon).* )${SHORT_DAY}(?= *$| \p{L})`,
    // As in "Dentist Fri with Ann".
    String.raw`(?<=\p{L}.* \(?)(?<!Rising )${NO_DAY_AFTER}(?:(?:for|from) )?(?:Mon|Tue|Wed|Thu|Fri|Sat|Sun)(?= *$| [(–\p{Sc}-]|[:;,.)!?]| (?:at|by|for|from|in|with|w) )`,
    // As in "Gig Sat Prince Albert".
    String.raw`(?<=(?:gig|dinner|lunch|brunch|breakfast|drinks|party|meal|concert|match|coffee) )(?:Mon|Sat|Sun)(?= \p{Lu})`,
    // As in "Mon: gym".
    '^(?:[Mm]on|[Tt]ue|[Ww]ed|[Tt]hu|[Ff]ri|[Ss]at|[Ss]un)(?=[:,]| [–-] )',
    // As in "mon 9 meeting".
    `^(?:[Mm]on|[Tt]ue|[Ww]ed|[Tt]hu|[Ff]ri|[Ss]at|[Ss]un)(?= \\d{1,4} \\p{L})`,
    // As in "Fri pay the teachers".
    `^(?:[Mm]on|[Tt]ue|[Ww]ed|[Tt]hu|[Ff]ri|[Ss]at|[Ss]un)(?= (?:${JOB})(?!\\p{L}))`,
    // As in "sat dump run" and "Fri payroll", but not in "Sun exposure" and "Thu Nguyen".
    String.raw`^(?:(?:[Mm]on|[Tt]hu|[Ss]at|[Ss]un)${NO_DAY_BEFORE}(?= \p{Ll})|(?:mon|thu|sat|sun)${NO_DAY_BEFORE}(?= \p{L})|(?:[Tt]ue|[Ww]ed|[Ff]ri)(?= \p{L}))`,
    // As in "fri lunch with Kim 12:30" and "Signing Sat upstairs 14:00".
    String.raw`${SHORT_DAY}(?=[:.,]? \p{L}.*(?:(?:at|@|from|by|before|after) ?\d|\d(?:[:.]\d\d| ?[ap]m|[ap])|noon|\d${TO}\d\d?(?= *$))(?!\p{L}))`,
  ].join('|'),
  'uy',
);

/**
 * The German and Dutch abbreviations, as in "Gelbe Tonne Do", "Bis Mo fertig" and "Konzert Sa Einlass 19 Uhr". Without a
 * capital, they are other words, and after "mit" also names.
 */
const OWN_SHORT_WEEKDAY = new RegExp(
  [
    '(?:[Bb]is|[Tt]ot) (?:Mo|Di|Mi|Do|Fr|Sa|So|Ma|Wo|Vr|Za|Zo)(?![\\p{L}.])',
    String.raw`(?<=\p{L}.* )(?<!(?<!\p{L})(?:Mo|Di|Mi|Do|Fr|Sa|So)(?!\p{L}).*)(?<!(?<!\p{L})(?:mit|bei|von|fur|an|Lady|met|bij|voor) )(?:(?:bis|am|ab|tot|op) )?(?:(?:Mo|Di|Mi|Do|Fr|Sa|So|Ma|Wo|Vr|Za|Zo)\.?(?= *$|, (?:um )?\d|(?<!Fr\.?)(?! \d) .*\d(?::\d\d| ?[Uu]hr| ?uur))|(?:mo|di|mi|do|fr|sa|wo|vr|za)(?= *$))`,
    // As in "Mo Zahnarzt 15 Uhr" and "Mo: Zahnarzt 15 Uhr", but not in "Fr Berger anrufen 15 Uhr" and "So viel wie möglich
    // lernen 15 Uhr".
    String.raw`(?<=^(?:(?:[Aa]m|[Aa]b) )?)(?:Mo|Di|Mi|Do|Fr(?! (?:Dr|Prof)(?!\p{L})|.* (?:anrufen|zuruckrufen|mailen|schreiben|fragen|besuchen)(?!\p{L}))|Sa|So(?= \p{Lu})|mo|mi|do|fr|sa)(?:(?<![Ff]r)\.)?(?=[:,]? \p{L}.*(?:um \d|\d(?::\d\d| ?[Uu]hr| ?uur| ?h)(?!\p{L})))`,
  ].join('|'),
  'uy',
);

/** Whether the phrase is a date by itself. */
function isComplete({ day, clock }: DayAndClock): boolean {
  return day ? clock !== undefined || !day.needsTime : !clock?.needsDay;
}

/** As in "Quiz night Thursday at 8", which is not 8 in the morning. */
const EVENING_BEFORE =
  /(?:evening|night|nite|abend|avond|soir(?:ee)?|noche|notte|sera(?:ta)?|noite|kvall|kveld|aften),? +$/iu;
/** As in "Wake up at 6". */
const MORNING =
  /(?<!\p{L})(?:wake|get up|earlies|early (?:start|shift|turn|bus|walk|run|mtg|meeting|practice|drop|bird|train|call|gym|swim|class|flight|service|mass|training|session|appointment|appt|delivery|pick ?up)|start work|(?:mkt|market|sale|fair|race)(?!\p{L}).* set ?up (?=\d)|first (?:train|bus|flight)|before (?:work|school)|when (?:they|it) opens?|(?:train|bus|drive|walk|cycle) to (?:work|school)|(?:job|work|shift) starts?|on site|in (?:the )?yard|(?:flower|fish|wholesale) market|load (?:the )?(?:van|lorry)|skip (?:coming|delivery)|mornings?|morgens|vormittags?|breakfast|sunrise|aufstehen|(?:se|me) lever|levantar[ms]e|wecker|fruhstuck|fruhschicht|sonnenaufgang|reveil|petit[- ]dejeuner|desayuno|despertador|colazione|sveglia|wekker|acordar|budzik|будильник|ontbijt)(?!\p{L})|^(?:set (?:an? )?)?alarm(?= (?:at|for|\d|on|mon|tue|wed|thu|fri|sat|sun|tomorrow|tmrw))|(?<=^[\d.:]+ )alarm(?!\p{L})|^up(?= (?:at|by) )|^start(?= \d)/iu;
const EVENING =
  /(?<!\p{L})(?:evening|date ni(?:ght|te)|night market|(?<!(?<!\p{L})(?:for|plan|prep|prepare|cook|make|bake|start) )dinner(?! (?:in|on|prep|rolls)(?!\p{L}))|supper|night out|late shift|bedtime|bed (?:by|at)|(?:a?sleep) by|lights? out|lock(?:ing)? up|last call|(?:shuts|closes) at|night shift|nachtschicht|abends|abendessen|abendbrot|(?<!breakfast.*)diner(?!.*breakfast)|cena|jantar|avondeten)(?!\p{L})/iu;

/** As in "In bed by 12", unlike in "Baby to bed at noon" and "Sleep clinic 12.30". */
const MIDNIGHT =
  /(?<!\p{L})(?:a?sleep|in bed|to bed|lights? out) (?:(?:at|by|before) )?12(?:[:.]\d\d)?(?!\d| ?[ap]m| (?:noon|hours))/iu;

/** The same in languages where these words have no spaces around them. */
const UNSPACED_MORNING = /起き|起床|目覚まし|朝食|朝ごはん|闹钟|鬧鐘|早餐|早饭|기상|알람/u;
/** As in "Vuelo domingo 6:40". Timetables have 24 hours. */
const TIMETABLE =
  /(?<!\p{L})(?:vuelo|tren|(?<=^)ave|volo|treno|voo|trem|comboio|onibus|vlucht|trein)(?!\p{L}).*\d[:.h]\d\d/iu;

/** What can take place before 6 in the morning. */
const EARLY =
  /(?<!\p{L})(?:flights?|fly|airport|taxi|cab|uber|train|bus|coach|ferry|leave|depart(?:ure)?|wake|get up(?! to )|alarm|market|early (?:shift|turn|bus|start)|earlies|check-?in|sunrise)(?!\p{L})/iu;

/** As in "Leave house 6.45 tomorrow", unlike in "Leave for the cinema Friday 7". */
const DEPARTURE_AT_DAWN =
  /(?<!\p{L})(?:leave|set off|on the road)(?: (?:house|home|for(?! (?:the )?(?:cinema|dinner|party|theatre|pub|gig|concert|restaurant)) \p{L}+))?(?: (?:by|at))? \d/iu;

/** Chooses between morning and evening by what the title says about a time such as "at 8". */
function chooseByTitle(clock: TimeOfDay, text: string, start: number, day: Day | undefined): TimeOfDay {
  // Deadlines end a day, trains and "11:59am" don't.
  if (clock.minutes === 59 && clock.hours[0] === 11 && !EARLY.test(text) && !/59 ?a/i.test(text))
    return { ...clock, hours: [23] };
  if (clock.hours[0] === 12 && MIDNIGHT.test(text)) return { ...clock, hours: [24] };
  const isDeparture =
    day !== undefined &&
    DEPARTURE_AT_DAWN.test(text) &&
    clock.hours.some((hour) => hour >= (/airport|flight/i.test(text) ? 4 : 6) && hour < 9);
  const isMorning = isDeparture || MORNING.test(text) || UNSPACED_MORNING.test(text) || TIMETABLE.test(text);
  const isEvening = EVENING.test(text) || EVENING_BEFORE.test(text.slice(0, start));
  if (isMorning === isEvening) {
    const [, first, to, firstOnWorkday] = USUAL_HOURS.find(([event]) => event.test(text)) ?? [
      undefined,
      0,
      0,
    ];
    const from = firstOnWorkday && day && !isWeekend(day.date) ? firstOnWorkday : first;
    // "Kino um 8 Uhr" is in the evening, but "Flug um 5 Uhr" in the morning.
    const isClear = clock.isDaytime || (clock.isFirstLikely && from < 10);
    const hours = clock.hours.filter((hour) => !isClear && hour >= from && hour < to);
    return hours.length > 0 ? { ...clock, hours } : clock;
  }
  const chosen = chooseInPart(clock, { hours: [isMorning ? 9 : 18], minutes: 0 });
  // "Wedding breakfast 2.30" is in the afternoon.
  return chosen.hours.some((hour) => hour >= 5) || EARLY.test(text) || TIMETABLE.test(text) ? chosen : clock;
}

/**
 * Returns what a time such as "Train 6:05" means on a 24-hour clock, or null if that is clear on any clock. Few people have
 * an appointment at "4.30" in the night.
 */
function readOn24HourClock(clock: TimeOfDay, text: string): TimeOfDay | null {
  const hour = Math.min(...clock.hours);
  const isLikely = hour >= 6 || (hour >= 4 && EARLY.test(text));
  return clock.hasMinutes && clock.hours.length > 1 && isLikely ? { ...clock, hours: [hour] } : null;
}

const namesDay = ({ day, clock }: DayAndClock) => Boolean(day ?? clock?.isToday);

interface FoundPhrase extends DayAndClock {
  readonly start: number;
  /** Whether the phrase names several days, as in "Jan 4 - Jan 8". */
  readonly isRange: boolean;
  /** Where the part of the title ends that tells the morning from the evening. */
  readonly textEnd?: number;
  /** The next one of several times, as in "10am and 2pm". */
  readonly nextClock?: TimeOfDay | undefined;
}

const SWITCHED_ON =
  /(?<!\p{L})(?:put|switch|turn|leave|keep) .*(?:heating|heater|heat|boiler|immersion|lights?|lamp|oven|kettle|cooker|tv|radio|alarm|fan|wash|washing|machine|dishwasher) $/iu;
const ENGLISH_JOB = new RegExp(`^(?:${JOB}|invoice|quote|paint|clean|measure|install) `, 'i');
const ENGLISH_LEAD = /^(?:on|by|due|for|before|until|till?|from|after)$/i;

/**
 * As in "Call Cho 1/8" and "Paint den 1/15", where the word is "on" in the guessed language. A number with a slash is a date in
 * any language, so nothing tells that the guess is right.
 */
function isNameBeforeDate(text: string, start: number, context: DateContext, phrases: AllPhrases): boolean {
  const [, word] = /^(\p{L}+) +\d\d?\/\d/u.exec(text.slice(start)) ?? [];
  if (!word || start === 0 || phrases.ownDays.length === 0 || ENGLISH_LEAD.test(word)) return false;
  if (!/^\p{Lu}/u.test(word) && !ENGLISH_JOB.test(text)) return false;
  return readDay(text.slice(0, start + word.length), start, context, phrases) === null;
}

/** As in "Put the heating on tomorrow 6am", where "on" doesn't belong to the day. */
const isSwitchedOn = (text: string, start: number) =>
  /^on /i.test(text.slice(start)) && SWITCHED_ON.test(text.slice(0, start));

/**
 * Returns the only day beside several times, as in "Vet Friday 3 and 3:30" and "Pills 8am and 8pm tomorrow", with the first of
 * them. All times stay in the title.
 */
function findDayOfTimes(
  text: string,
  first: number,
  list: readonly DayAndClock[],
  context: DateContext,
  phrases: AllPhrases,
) {
  const days = list.filter(({ day }) => day);
  const [dated] = days;
  const clock = list[0]?.clock;
  if (!dated || days.length > 1 || !list.every((item) => hasExactTime(item.clock))) return null;
  const start = list[list.indexOf(dated) - 1]?.end ?? first;
  for (const { index } of text.slice(0, dated.end).matchAll(WORD_START)) {
    const found = index >= start ? readDay(text, index, context, phrases) : null;
    if (found) return { start: index, end: found.end, day: found.meaning, clock };
  }
  return null;
}

/** As in "Lesson Thursday not Tuesday" and "Dentist 5pm instead of 6". */
const NOT_OTHER = phrasePattern(
  ` (?:not|instead of|rather than) (?:at )?(?:\\d\\d?(?:[:.]\\d\\d)?(?: ?[ap]m)?|${OTHER_DAY})(?= *$)`,
  'iuy',
);

/** Reads several days after their time, as in "Pilates 9 am sat and sun". */
function readDaysAfterClock(
  text: string,
  start: number,
  ends: Parameters<typeof readDayRange>[2],
  context: DateContext,
  phrases: AllPhrases,
): DayAndClock | null {
  // Unlike in "Party 6 March 5-8".
  if (readDay(text, start, context, phrases)) return null;
  const clock = readClockAfterDay(text, start, context, phrases);
  const gap = clock && /^,? +/.exec(text.slice(clock.end))?.[0].length;
  const days = gap ? readDayRange(text, clock.end + gap, ends, context, phrases) : null;
  return days?.day && !days.clock ? { ...days, clock: clock?.meaning } : null;
}

/** As in "Ring Jo at 3 re Friday", which is what the call is about. */
const ABOUT_DAY = /(?:(?:at |@ ?)\d\S*|\d ?[ap]m) (?:re:?|about|regarding) $/iu;

const EVENT_LAST = phrasePattern(` (?:${TIMED_THING}) *$`, 'iuy');
const THING_AFTER = phrasePattern(` (?!(?:${JOB})(?!\\p{L}| *$))\\p{L}`, 'iuy');

/**
 * As in "Finish the slides before Monday meeting" and "Her birthday is the 22nd", whose words belong together, unlike in
 * "Before Monday call Ann".
 */
const keepsWords = (text: string, { start, end, day, clock }: DayAndClock & { start: number }) =>
  day?.kind !== undefined &&
  !clock &&
  start > 0 &&
  (/ is $/i.test(text.slice(0, start)) ||
    (day.kind === 'weekday' &&
      /^(?:before|b4|by) /i.test(text.slice(start)) &&
      matchAt(OTHER_WORD, text, end) !== null &&
      matchAt(/^by /i.test(text.slice(start)) ? EVENT_LAST : THING_AFTER, text, end) !== null));

/** Returns the first of several times that is still ahead today. */
function findNextClock<Item extends DayAndClock>(list: readonly Item[], now: TZDate): Item | undefined {
  const toMinutes = (hours = 0, minutes = 0) => 60 * hours + minutes;
  const passed = toMinutes(now.getHours(), now.getMinutes());
  // "Gym 5:30am, home by 6:45" goes on in the morning.
  const isClear = ({ clock }: Item) => clock?.hours.length === 1 || list[0]?.clock?.hours.length !== 1;
  return list.find((item) => isClear(item) && toMinutes(item.clock?.hours[0], item.clock?.minutes) > passed);
}

function findPhrases(text: string, context: DateContext, phrases: AllPhrases): FoundPhrase[] {
  const ends = findRangeEnds(text, context, phrases);
  const found: FoundPhrase[] = [];
  let hasOtherDay = false;
  let lastEnd = 0;
  for (const { index: start } of text.matchAll(phrases.isUnspaced ? CHARACTER_START : WORD_START)) {
    if (start < lastEnd || isSwitchedOn(text, start) || isNameBeforeDate(text, start, context, phrases))
      continue;
    const range = readDayRange(text, start, ends, context, phrases);
    let phrase = range ?? readDayAndClock(text, start, context, phrases);
    const days = phrase?.day && phrase.clock && readDaysAfterClock(text, start, ends, context, phrases);
    if (days) phrase = days;
    const isShortWeekday =
      matchAt(phrases.ownDays.length > 0 ? OWN_SHORT_WEEKDAY : SHORT_WEEKDAY, text, start) === phrase?.end;
    if (phrase?.day && isShortWeekday) phrase = { ...phrase, day: { ...phrase.day, needsTime: false } };
    if (!phrase || !(isComplete(phrase) || phrase.clock || phrase.day?.kind === 'weekday')) continue;
    if (phrase.clock) phrase = { ...phrase, ...readTimeDetails(text, phrase.clock, phrase.end) };
    phrase = { ...phrase, end: matchAt(NOT_OTHER, text, phrase.end) ?? phrase.end };
    let next = readNextInList(text, phrase, context, phrases);
    if (!next && !isComplete(phrase)) continue;
    // A single reminder would be wrong for a list.
    const isDate = !next && (phrase.day || phrase.clock);
    const isRange = Boolean(range ?? days);
    const list: DayAndClock[] = [phrase];
    for (; next; next = readNextInList(text, next, context, phrases)) list.push(next);
    lastEnd = list.at(-1)?.end ?? phrase.end;
    const dated = isDate ? { start, ...phrase } : findDayOfTimes(text, start, list, context, phrases);
    if (dated && !isPartOfTitle(locatePhrase(text, dated.start, dated), isRange, context)) {
      found.push({ isRange: isRange || keepsWords(text, dated), ...dated });
    } else if (!isDate && list.every(({ day, clock }) => !day && hasExactTime(clock))) {
      const next = findNextClock(list, context.now) ?? phrase;
      found.push({ start, isRange, clock: phrase.clock, nextClock: next.clock, end: lastEnd });
    } else if (list.some(({ day }) => day) && !ABOUT_DAY.test(text.slice(0, start))) hasOtherDay = true;
  }
  // A time alone means today or tomorrow, but in "Ask if Tuesday works, perhaps at 3", it belongs to the other day.
  const [first, last] = [found[0], found.at(-1)];
  const isAfterTimes =
    first &&
    first !== last &&
    last?.day &&
    !isReason(text, first, last) &&
    found.every(({ day, clock }) => hasExactTime(clock) && (!day || day === last.day));
  // As in "Ceremony 4pm, reception 5:30 Thursday", where the first time counts.
  const dated = isAfterTimes ? findDayOfTimes(text, 0, found, context, phrases) : null;
  if (dated) return [{ isRange: false, ...dated }];
  return dropDescribingDays(text, hasOtherDay ? found.filter(namesDay) : found);
}

/**
 * Combines a holiday with the only time, as in "New Year's Eve party 8pm". The holiday stays in the title. Without an hour, or
 * beside another day as in "NYE drinks Thursday 9pm", it says nothing about when the task is due.
 */
function joinHoliday(phrases: FoundPhrase[]): FoundPhrase[] {
  const holiday = phrases.find(({ day, clock }) => day?.isHoliday && !clock);
  if (!holiday) return phrases;
  const others = phrases.filter((phrase) => phrase !== holiday);
  const [other] = others;
  if (others.some(namesDay)) return others;
  // "NYE gig finish 1am" is on the next day, which the title doesn't say.
  const isSameDay = hasExactTime(other?.clock) && other?.clock?.hours.some((hour) => hour > 5);
  return other && others.length === 1 && isSameDay ? [{ ...other, day: holiday.day }] : [];
}

/** After these words, another time still belongs to the same event, as in "Quiz tonight, starts 8". */
const OTHER_THOUGHT =
  /^ *(?:[,;]|or(?= )) *(?!(?:starts?|doors|kick|meet|from|at|be there|arrive|on|for|show|first|with|w)(?!\p{L}))\p{L}/iu;
const CALL = /^(?:call|ring|phone|email|text)(?!\p{L})/iu;
const ERRAND =
  /^(?:buy|get|pick ?up|grab|collect|return|bake|make|iron|wash|pack|clean|print|order|send|post|finish|call|ring|phone|email|text)(?!\p{L})/iu;

/**
 * Whether the first phrase says when, and the second one only why, as in "Return the van by 3, dinner at 7", "Call mom after 7, her
 * surgery is on the 23rd", "Pack tonight, cab 4am" and "Buy a cake Friday, party at 6".
 */
function isReason(text: string, first: FoundPhrase, second: FoundPhrase): boolean {
  if (!OTHER_THOUGHT.test(text.slice(first.end, second.start))) return false;
  if (first.clock?.isToday && !hasExactTime(first.clock))
    return !second.day && second.clock !== undefined && second.clock.hours.every((hour) => hour < 6);
  if (first.day) return !first.clock && !second.day && ERRAND.test(text) && !CALL.test(text);
  return /^(?:by|before|b4|after) /i.test(text.slice(first.start)) || (namesDay(second) && ERRAND.test(text));
}

/** Combines a day and a time that stand apart, as in "Dinner at 7 with Ann on Friday". The time stays in the title. */
function joinPhrases(text: string, found: FoundPhrase[], now: TZDate): FoundPhrase[] {
  const [first, second] = found;
  if (first && second && isReason(text, first, second)) return [{ ...first, textEnd: first.end }];
  // As in "Pills 8am and 8pm". Like those of a range, the words stay in the title.
  if (first?.nextClock && !second) return [{ ...first, clock: first.nextClock, isRange: true }];
  const phrases = found.filter(({ nextClock }) => !nextClock);
  const isFirstDay = first?.day && found.slice(1).every((phrase) => !namesDay(phrase));
  // As in "Friday bus 4:45, game 7pm", where the first time counts.
  if (!first || !second || (found.length > 2 && !isFirstDay)) return phrases;
  const [dayPhrase, clockPhrase] =
    first.day || !hasExactTime(first.clock) ? [first, second] : [second, first];
  const { day, clock: part } = dayPhrase;
  const { clock } = clockPhrase;
  if (clockPhrase.day || !clock || hasExactTime(part) || (day ? day.grain !== 'day' : !hasExactTime(clock)))
    return phrases;
  // As in "Test Friday, study tonight".
  if (day && clock.isToday && !hasExactTime(clock) && !isSameDay(day.date, now)) return phrases;
  if (!part) return [{ ...dayPhrase, clock }];
  const chosen = chooseInPart(clock, part);
  // As in "Saturday morning drive to Leeds, arrive at 2", where the hour is another one.
  if (clock.hours.length > 1 && chosen.hours.every((hour) => hour < 5)) return [dayPhrase];
  return [{ ...dayPhrase, clock: { ...chosen, isToday: Boolean(part.isToday) } }];
}

/** As in "Hand out 11 January, due 22 January" and "Ausgabe 11.1., Abgabe 18.1.". */
const DEADLINE =
  /(?<!\p{L})(?:due|deadline|hand(?:ed)? in|submit|fallig|abgabe|abgeben|frist|a rendre|echeance|entrega|scadenza|consegna|inleveren)(?: date)?:?(?: (?:on|by|am|bis|zum|le|el|il|em|op))? /giu;

/** Returns only the deadline if the title also names other days. */
function chooseDeadline(text: string, phrases: FoundPhrase[]): FoundPhrase[] {
  if (phrases.length < 2) return phrases;
  // As in "Rota 11-17 Jan by Thursday" and "Kuchen für Sonntag bis Samstag backen". After a comma, another task can begin.
  const limits = phrases.filter(({ start, end }) =>
    /^(?:by|before|bis|spatestens) /i.test(text.slice(start, end)),
  );
  if (limits.length === 1 && !/[,;]|(?<!\p{L})(?:so|to get)(?!\p{L})/iu.test(text)) return limits;
  const ends = Array.from(text.matchAll(DEADLINE), ({ index, 0: words }) => index + words.length);
  const deadlines = phrases.filter(({ start, end }) => ends.some((at) => at >= start && at < end));
  return deadlines.length === 1 ? deadlines : phrases;
}

const getLength = (phrases: readonly FoundPhrase[]) => sumBy(phrases, ({ start, end }) => end - start);

/** As in the Dutch "Jan 3 kaartjes geven". Only English writes the month first. */
const JAN = /^Jan \d\d?$/;

/** Days that are also first names or surnames. */
const DAY_AND_NAME = /^(?:Domingo|Domenica|Hoy)$/;

/**
 * As in "Call Chris Hoy", "Email Domingo" and "Sabato De Luca". Most languages write the names of days with a small letter,
 * but many people don't, as in "Dentista Martes".
 */
function isForeignName(text: string, { start, end, clock }: FoundPhrase): boolean {
  const words = text.slice(start, end);
  if (!/^\p{Lu}\p{Ll}+$/u.test(words) || hasExactTime(clock)) return false;
  const isBesideName =
    /^ \p{Lu}\p{Ll}/u.test(text.slice(end)) || /\S \p{Lu}\p{Ll}+ $/u.test(text.slice(0, start));
  return isBesideName || (start > 0 && DAY_AND_NAME.test(words));
}

/** What begins in the night in any language, as in "Vuelo 15/1 3:30" and "Flug 15.1. 3:30". */
const DEPARTURE = phrasePattern(
  `(?<!\\p{L})(?:${FOREIGN_DEPARTURE}|zug|flug|flieger|vuelo|tren|vol|treno|volo|voo|trem|trein|vlucht|pociag|поезд|рейс)(?!\\p{L})`,
  'iu',
);

/**
 * Lets times such as "3:30" also mean the afternoon, as in English. Short titles such as "Budget review Jan 9 3:30" and
 * "Moira, 15 Jan 3:30" are easily taken for another language, and nobody has an appointment in the night.
 */
function addAfternoons(
  text: string,
  phrases: FoundPhrase[],
  findEnglish: () => FoundPhrase[],
): FoundPhrase[] {
  const isAtNight = ({ day, clock }: FoundPhrase) =>
    day && clock?.hasMinutes && clock.hours.every((hour) => hour > 0 && hour < 6);
  if (!phrases.some(isAtNight) || EARLY.test(text) || DEPARTURE.test(text)) return phrases;
  const english = findEnglish();
  return phrases.map((phrase) => {
    const same = english.find(({ start, end }) => start === phrase.start && end === phrase.end);
    return same && isAtNight(phrase) ? { ...phrase, clock: same.clock } : phrase;
  });
}

/**
 * Returns the phrases of the language in which most of the text is a date, because the guessed one is often wrong. Outside
 * German, a weekday without a time can be a name, such as Domenica and Mardi Gras.
 */
function findInLanguages(text: string, language: string, context: DateContext): FoundPhrase[] {
  const findIn = (language: string) =>
    joinPhrases(text, joinHoliday(findPhrases(text, context, getPhrases(language))), context.now);
  const others = findOtherLanguages(text, language);
  const readings = others.map((other) =>
    findIn(other.language).filter(
      (phrase) =>
        other.language === 'de' ||
        (namesDay(phrase) && (hasExactTime(phrase.clock) || phrase.day?.kind === 'date')),
    ),
  );
  const isPerson = ({ start, end }: FoundPhrase) =>
    language !== 'en' && JAN.test(text.slice(start, end)) && /^ \p{L}/u.test(text.slice(end));
  const hasSmallDays = !['en', 'de', 'id'].includes(language);
  const ownPhrases = findIn(language).filter(
    (phrase) => !isPerson(phrase) && !(hasSmallDays && isForeignName(text, phrase)),
  );
  const own = language === 'en' ? ownPhrases : addAfternoons(text, ownPhrases, () => findIn('en'));
  const found = maxBy([own, ...readings], getLength) ?? [];
  // As in "Doors at 7, show at 8 on Friday".
  if (found.some(namesDay)) return found.filter(namesDay);
  // A time alone means today or tomorrow, which is wrong if the text names another day.
  if (namesUnreadDay(text) || others.some(({ namesDay }) => namesDay)) return [];
  // As in "Doors 7pm, show 8pm" and "Tablets 2 at 8am and 1 at 6pm", where every hour counts.
  const [first, last] = [found[0], found.at(-1)];
  if (first && last && first !== last && found.every(({ clock }) => hasExactTime(clock)))
    return [
      { ...first, clock: (findNextClock(found, context.now) ?? first).clock, end: last.end, isRange: true },
    ];
  return found;
}

/** What people do at 9 or 10 in the evening, unlike "Haircut 10:30". */
const NIGHT =
  /(?<!\p{L})(?:pills?|tablets?|meds?|medicine|medication|antibiotics?|drops|dose|insulin|bed|sleep|lights?|lock|bins?|trash|rubbish|feed|dog|cat|watch|tv|news|heating|oven|washing|laundry|dryer|dishwasher|charge|party|pub|films?|movie|match|game|concert|gig|club|drinks|show|quiz|tabletten?|medikamente?|pille|bett)(?!\p{L})/iu;

/** What people do at work or before school, and not in the evening. */
const DESK_JOB = /^(?:print|photocopy|copy|make copies|laminate)(?!\p{L})/iu;

/** Tells English from the guessed language, which is often wrong for short titles such as "Choir Mon 7.30". */
const ENGLISH_DAY =
  /(?<!\p{L})(?:(?:(?:[Mm]on|[Tt]ues|[Ww]ednes|[Tt]hurs|[Ff]ri|[Ss]atur|[Ss]un)day|[Tt]omorrow|[Tt]onight|[Tt]oday|[Tt]ues|[Ww]eds|[Tt]hurs)(?!\p{L})|(?<=\p{L}.* )(?:Mon|Tue|Wed|Thu|Fri|Sat|Sun)(?= *$| \d)|(?<=\p{L}.* )(?:[Mm]on|[Tt]ue|[Ww]ed|[Tt]hu|[Ff]ri|[Ss]at|[Ss]un)(?= (?:(?:w|with|at|in|from|upstairs|lunch)(?!\p{L})|\p{Lu}\p{Ll}|[–(-]))|(?<=\d(?:[ap]m)? )(?:Mon|Tue|Wed|Thu|Fri|Sat|Sun)(?!\p{L})|^(?:[Mm]on|[Tt]ue|[Ww]ed|[Tt]hu|[Ff]ri|[Ss]at|[Ss]un): |\((?:mon|tue|wed|thu|fri|sat|sun)\)|(?<=\p{L}.* )(?:mon|tue|wed|thu|fri|sat|sun)(?=, |[!?]| [:;(]| \p{Extended_Pictographic})|(?<= )(?:mon|tue|wed|thu|fri|sat|sun)(?= x ?\d)|(?<!\p{L})(?:January|February|March|July|October)(?!\p{L})|\d(?:st|nd|rd|th)(?!\p{L}))/u;

/** The same with words that other languages don't use, as in "Piano lesson 4.30", unlike "lunch" and "physio". */
const ENGLISH_WORD =
  /(?<!\p{L})(?:lessons?|pick ?up|drop ?off|collect|appointment|mtg|haircut|hairdresser|rehearsal|practice|choir|committee|plumber|swimming|breakfast|birthday|bday|church|with)(?!\p{L})|(?<!\p{L})w\/ /iu;

/**
 * Returns the dates and times in a text in order of appearance, including past ones. Clients guess the language, often
 * wrongly for short titles, so the English phrases apply to every language.
 *
 * A text that asks for a repetition, such as "every Monday at 6", has none: the task would get a single reminder, and
 * lose the words that say more.
 *
 * The English phrases are in `dayPhrases.ts` and `clockPhrases.ts`, those of other languages in `vocabularies`. What only
 * looks like a date is rejected in three steps: names are hidden first (`hideNames.ts`, `hidePlaces.ts`), phrases don't
 * match numbers of another kind (`numberedWords.ts`), and `isPartOfTitle.ts` looks at the words around a phrase.
 */
export function findDates(text: string, language: string, context: DateContext): DateItem[] {
  const plain = hideNames(hidePlaces(foldAccents(text)));
  if (isRepetition(plain)) return [];
  const textLanguage = ENGLISH_DAY.test(plain) || ENGLISH_WORD.test(plain) ? 'en' : language;
  return chooseDeadline(plain, findInLanguages(plain, textLanguage, context)).map(
    ({ start, end, day, isRange, textEnd, ...found }) => {
      const own = plain.slice(0, textEnd);
      // Only now, because a part of the day elsewhere in the title counts more.
      const time = found.clock && chooseByTitle(found.clock, own, start, day);
      const clock = day && time?.isEndOfDay ? { ...time, ...LAST_MINUTE } : time;
      // Somebody who writes "by 9" means a shop that closes in the evening.
      const isAtNight =
        NIGHT.test(own) || (/^(?:by|before|b4) /i.test(plain.slice(start, end)) && !DESK_JOB.test(plain));
      const date = resolve(day, clock, context.now, isAtNight);
      const grain = clock ? (clock.minutes ? 'minute' : 'hour') : (day?.grain ?? 'day');
      const isInterval = clock?.isInterval ?? isRange;
      const clockWith24Hours = clock && readOn24HourClock(clock, own);
      const dateOn24HourClock = clockWith24Hours && resolve(day, clockWith24Hours, context.now, isAtNight);
      const item = {
        start,
        end,
        date,
        dateOn24HourClock,
        grain,
        isInterval,
        hasExactTime: hasExactTime(clock),
      } as const;
      return createDateItem(text, item, context.now);
    },
  );
}
