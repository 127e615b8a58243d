import { addMonths, startOfDay } from 'date-fns';
import { hasExactTime } from './clockPhrases';
import { MONTH_NAME, MOVED_TO, OTHER_DAY } from './dayPhrases';
import type { DateContext } from './days';
import { TIMED_THING } from './eventWords';
import { isOtherNumber } from './isOtherNumber';
import { isPartOfForeignTitle } from './isPartOfForeignTitle';
import { isPartOfName } from './isPartOfName';
import { isUnlikelyDay } from './isUnlikelyDay';
import { phrasePattern } from './PhraseRule';
import { ANY_WEEKDAY, JOB, MOVE, MOVED, OTHER_WORD, type PhraseInText } from './wordsAround';

/** As in "Move the dentist to Friday", "Catch the 3:30 bus" and "Swap my Friday", but not in "Lamp for flat 5a Friday". */
const TITLE_BEFORE = /(?<![\p{L}\p{N}&-])(?:to|auf|an?|the|my|our|your|his|their) +$/iu;
/** As in "Slides for Tom's 3pm" and "Gift for Ann's Friday party", but not in "Demo for Kohl's Friday 1pm". */
const FOR_OWNER_BEFORE = /(?<!\p{L})(?:before|b4|after|for) (?:her|\p{L}+['’]s) +$/iu;
/** As in "Cover Jo's Thursday shift", but not in "Lunch at Jo's Thursday". */
const OWNER_BEFORE =
  /^(?:cover|swap|take|do) \p{L}+['’]s $|(?<!(?<!\p{L})(?:at|to|from|near|by) (?:\p{L}+ )?\p{L}+)['’]s $/iu;
/** As in "Book Sunday lunch" and "Remember to print Friday tickets", where the day tells which one is meant. */
const OBJECT_BEFORE =
  /(?:^|(?<!\p{L})(?:to|and|please|pls) )(?:book|plan|prep(?:are)?|organi[sz]e|arrange|write|draft|print|order|buy|sell|get|hire|send|e-?mail|review|(?:double[- ])?check|chase|update|fix|add|delete|remove|close|count|bank|log|enter|approve|accept|decline|skip|miss|rearrange|rebook|extend|record|submit|file|process|create|design|upload|share|post|edit|proofread|finish|reserve|find|choose|decide|discuss|play|sing|practi[sc]e|rehearse|perform|type(?: up)?|write up|transcribe|notes|minutes|agenda|slides|photos|tickets|menu) $/iu;
/** As in "Ask Tom if he's free Friday" and "Is Ann free Saturday?". */
const FREE_BEFORE =
  /(?<!\p{L})(?:(?:if|whether|^is|^are) .*|^)(?:free|available|open|around|in|can (?:do|make)|ok(?:ay)?) (?:on )?$/iu;
/** As in "Find out what's on Saturday" and "Who is driving Friday?". */
const QUESTION_BEFORE =
  /(?:^|(?<!\p{L})(?:ask|find out|check|see) (?:\p{L}+ )?)(?:who|what|when|where|which)(?!\p{L}).* $/iu;
/** As in "Sent Monday, no reply". */
const DONE_BEFORE = /^(?:ordered|sent|paid|posted|returned|delivered|called|emailed) $/iu;
/** As in "Tell Ann dinner is Friday 7pm" and "Let mum know we arrive Friday", where the day is what to say. */
const TOLD_BEFORE =
  /^(?:tell|let|text|message|e-?mail|remind|inform)(?!\p{L}).* (?:(?:i|we|he|she|they|it)(?:['’]\p{L}+)?|is|are|off|away|closed|starts?|moved) (?:\p{L}+ ){0,2}$/iu;
/** As in "Book hotel 12-14 Feb" and "Annual leave request 5-9 April", where the last day would be lost. */
const BOOK_BEFORE =
  /^(?:book(?! (?:fair|club|group|signing|launch|week))|request|reserve|apply for|hire|find|look up) |(?<!\p{L})(?:leave|holiday|pto) request $/iu;
const LEAVE_BEFORE =
  /(?<!\p{L})(?:book|request|apply for|ask for|approve|decline) .*(?:leave|time off|days? off|pto|holiday|vacation) $/iu;
const REQUEST_AFTER = / request(?!\p{L})/iuy;
/** As in "Buy vitamin A tomorrow", where "A" is no article. */
const LETTER_BEFORE = /\p{L} +A +$/u;
/** As in the file number "4 C 11/26". */
const NUMBER_BEFORE = /\d ?\p{Lu}\p{L}? +$/u;
const SHORT_DATE = /\d\d?\/\d\d?(?![\d/])/y;
/** As in "2 weeks before Jan 15" and "3 Tage nach dem 11.1.", which is another day. */
const SPAN_BEFORE =
  /(?<!\p{L})(?:minute|min|hour|hr|day|week|wk|month|mo|year|yr|stunde|tag|woche|monat|jahr|jour|semaine|mois|dia|semana|mes|giorni|settiman[ae]|mesi|dag|maand)(?:s|e|n|en|es)? +(?<relation>(?:before|after|vor|nach|apres|dopo|despues|na|voor) +(?:(?:the|dem|den|le|del|il|el) +)?)?$/iu;
/** As in "Not paid since Monday", which is a past day. */
const SINCE_BEFORE =
  /(?<!\p{L})(?:since|seit|depuis|sinds|siden) +(?:(?:the|dem|der|le|la|de|den|het) +)?$/iu;
/** As in "Born May 12, 1987". Texts with later years are read as dates, which are in the past or not. */
const OLD_YEAR = /,? +(?:de +)?1(?:[89]\d|[0-7][6-9])\d(?![\p{L}\p{N}])/uy;
/** As in "Ask Ann if Tuesday works" and "Compte rendu de lundi". */
const ABOUT_BEFORE =
  /(?<!\p{L})(?:about|abt|re:?|regarding|whether|if|that|dass|que|wegen|ob|(?<!(?:nha|bac) )si|(?<!partir )de) +(?:the |el )?$/iu;
/** As in "Call Ann about 3pm Friday" and "Train de 8h12 demain", where the word belongs to the time. */
const TIME = /\d\d?(?:[:.]\d\d(?!\.)| ?(?:[ap]m|h|uhr)(?!\p{L}))/iuy;
/** As in "Afspraak verzet van maandag naar woensdag". */
const MOVED_BEFORE = new RegExp(`(?<!\\p{L})(?:${MOVED}) +(?:van|da|fran|fra) +$`, 'iu');
/** As in "Confirm Thursday with Bill", at the start of a title. */
const CONFIRM_BEFORE =
  /^(?:confirm|cancel|rearrange|rebook|double[- ]check|suggest|propose|confirmer|annuler|proposer|confirmar|cancelar|anular|proponer) +(?:\p{L}+['’]s +)?$/iu;
/** As in "Move Friday call to Monday" and "Push 3pm to 3:30". */
const MOVE_BEFORE = /^(?:move|push|reschedule|postpone|swap) $/iu;
const MOVE_FIRST = /^(?:move|push|change|switch|shift|bump|resched(?:ule)?) $/i;
/** As in "Thank Ann for Saturday" and "Swap Friday for Saturday". */
const THANKS_BEFORE = /(?<!\p{L})(?:thanks?|apologi[sz]e|sorry)(?!\p{L})|^swap (?:\S+ +)+$/iu;
/** As in "Freitag frei nehmen", "Take Friday off" and "Meeting Monday cancelled". */
const CONFIRM_AFTER =
  / (?:bestatigen|absagen|vorschlagen|verschieben|verlegen|stornieren|umbuchen|afzeggen|verzetten|bevestigen|frei ?(?:nehmen|halten|machen)|off|abgesagt|(?:\p{L}+ ){0,2}cancell?ed|annule[es]*|fallt aus)(?!\p{L})/iuy;
const BEFORE = /(?:before|after|vor|nach|avant|antes|despues|prima|voor) /iy;
const TARGET = /(?:to|auf|au|al?|para|naar|until|till?|na|на) /iuy;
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
/** As in "Lesson moved to 5pm", which may be on any day. */
const MOVED_TO_TIME = phrasePattern(MOVED_TO, 'iuy');
/** As in "Tuesday practice moved to 5", which is still on that Tuesday. */
const NEW_TIME_BEFORE = phrasePattern(
  `^(?:[^,;]* )?${OTHER_DAY} .*(?:changed|rescheduled|moved|pushed|brought)(?: (?:up|back|forward))? to $`,
  'iu',
);
const NEW_TIME_AFTER =
  /.*(?:changed|rescheduled|moved|pushed|brought)(?: (?:up|back|forward))? to \d\d?(?:[:.]\d\d)?(?: ?[ap]m)? *$/iuy;
/**
 * As in "Swimming Mon-Thurs 9:30 July" and "Camp Tuesday 9am in August", which leave the week open, unlike in "Lunch Friday
 * June", which can be a person.
 */
const MONTH_AFTER = phrasePattern(` (?:in |(?!april|may|june))(?:${MONTH_NAME})(?= *$)`, 'iuy');
/** As in "Text Rosa about covering Saturday shift" and "Swap Friday shift", unlike in "Cover Monday class 9am". */
const COVER_BEFORE = /(?:(?<=\S )(?:cover(?:ing)?|tak(?:e|ing)|do(?:ing)?)|(?<!\p{L})swap(?:ping)?) $/iu;
const SHIFT_AFTER = / (?:[ap]m )?(?:shift|clinic|class|lesson)(?!\p{L})/iuy;
/** As in "Feedback on Thursday interview". */
const NOTES_BEFORE = /(?<!\p{L})(?:feedback|notes?|comments?|report|update|follow[- ]?up|check) $/iu;
/** As in "Tell Ann Thursday not Friday". */
const TELL_BEFORE = /^(?:tell|remind|let|text|message|ask|inform)(?!\p{L})| is $/iu;
const CONTRAST = / (?:not|instead of|rather than) /i;
/** As in "Collect the cake - Seans 30th". */
const BIRTHDAY = /(?:18th|21st|30th)(?!\p{L})/uy;
const NAME_BEFORE = /\S (?!Tues|Weds|Thurs)\p{Lu}\p{Ll}+s $/u;
/** As in "Mum to the clinic Monday morning, home by 1", unlike in "Monday be home by 5". */
const RETURN_BEFORE = phrasePattern(
  `(?:,|${OTHER_DAY}).* (?<!(?:be|get|come) )(?:home|back|done|finish(?:ed)?|over|out) $`,
  'iu',
);
/** As in "Call the clinic, they close at 4" and "Buy stamps, post office open til 5". */
const CLOSING_BEFORE = /,[^,]*(?:clos(?:es?|ing)|shuts?|stops|ends|open) (?:(?:at|til|till|until) )?$/iu;
/** As in "Ask Marco if he can cover Sunday". */
const ASK_BEFORE = /^(?:ask|text|email)(?!\p{L}).* (?:if|whether) .*(?:can|could|will|would) .*$/iu;
/** As in "Ask the boss for off on the 20th". */
const OFF_BEFORE = /^(?:ask|request)(?!\p{L}).* off (?:on )?$/iu;
/** As in "Call the Tokyo office 9am their time". */
const ELSEWHERE_AFTER = / (?:their|his|her|local) time(?!\p{L})/iuy;
/** As in "Write to the flat about noise after 11pm", unlike in "Turn off the music after 9pm". */
const NOISE_BEFORE = /(?<!\p{L})(?:about|re|no) .*(?<!\p{L})(?:noise|music|parking|shouting|barking) $/iu;
/** As in "Remind Tom of 3pm meeting". */
const OF_BEFORE = /(?<!\p{L})of $/iu;
/** As in "Letter of December 15" and "Rechnung vom 12.12.", but not in "the evening of December 15". */
const DATED_BEFORE =
  /(?<!\p{L})(?:(?<!(?:morning|afternoon|evening|night|day|week|eve|end|start) )of|dated|from|vom|van|des|du|del|z(?: dnia)?|от|від) +$/iu;
/** With a day, these words usually tell which one of several things is meant, as in "the email from Friday". */
const FROM = /(?:from|vo[nm]|van|fran|fra|du|del) /iy;
/** As in "Meeting on Monday moved to Wednesday", where the first day is the old one. */
const MOVED_AFTER = phrasePattern(
  `.*(?<!\\p{L})(?:${MOVED}|verschieben|verlegen) (?:to|auf|au?|al?|naar|till) | auf .*(?:verschoben|verlegt|verschieben|verlegen)(?!\\p{L})`,
  'iuy',
);
/** As in "Wednesday instead of Monday" and "not Friday but Monday". */
const INSTEAD_BEFORE =
  /(?<!\p{L})(?:instead of|rather than|not|but|(?:an)?statt|nicht|sondern|au lieu d[eu]|pas|mais|en (?:vez|lugar) del?|no|sino|invece (?:di|che)|non|in plaats van|niet|maar|em vez d[aeo]) +$/iu;
/** These words can also mean something else, as in "Change the sheets Friday to Sunday". */
const CHANGE = /(?<!\p{L})(?:changed?|extend(?:ed)?|delay(?:ed)?|shift(?:ed)?|cambiar)(?!\p{L})/iu;

/** As in "Raise the price from 9 to 11 on Friday", which has amounts. */
const CHANGE_AMOUNT = /(?<!\p{L})(?:changed?|raised?|increased?|reduced?|lower(?:ed)?|cut|extend(?:ed)?) /iu;

/** As in "Ask Tom if 3pm is fine". */
const IF_BEFORE = /(?<!\p{L})(?:if|whether) $/iu;

/** As in "Accounts y/e 31 March", which names the period that the accounts are for. */
const PERIOD_END_BEFORE = /(?<!\p{L})(?:[qyf]\/?e|fye|(?:year|quarter)[- ]end(?:ed|ing)?):? $/iu;

/** As in "End of month figures Friday", but not in "End of month pay the cleaner". */
const END_OF_MONTH = /(?:the )?(?:end|last day) of/iy;
const JOB_AFTER = phrasePattern(` (?:${JOB})(?!\\p{L})`, 'iuy');
const JOB_BEFORE = new RegExp(`^(?:${JOB}) (?:(?:for|out) )?$`, 'iu');

const SWAP_BEFORE = /(?<!\p{L})swap(?!\p{L})/iu;
const FOR_OTHER_DAY = phrasePattern(
  ` for (?:${OTHER_DAY}|\\d\\d?/\\d|(?:\\d\\d? )?(?:${MONTH_NAME})(?!\\p{L}))`,
  'iuy',
);
/** As in "Lesson plan for Wednesday p3". */
const LESSON_AFTER = / (?:p\d|period|lesson)(?!\p{L})/iuy;
/** As in "Call Ann before 3pm meeting". */
const BEFORE_TIME = /(?:before|after) \d/iy;
const EVENT_AFTER = phrasePattern(
  `^ (?:\\p{L}+ )?(?:${TIMED_THING}|(?:tap|record|film|meet)ing)(?!\\p{L})`,
  'iu',
);

const ENGLISH_VAN =
  /(?<!\p{L})(?:the|an?|my|our|new|tax|wash|rent|hire|reserve|return|change|service|for|book|collect|order|removal|mot|sell|insure|clean|up|load|pack|fix|fuel|disc|insurance|tyres) van $/iu;

/** What is sent or left over from a past day, as in "Photos from Monday", unlike in "New menu from Monday". */
const FROM_PAST_BEFORE =
  /(?<!\p{L})(?:e-?mails?|photos?|pics|pictures|notes?|minutes|letters?|leftovers|washing|laundry|dishes|receipts?|numbers?|cheques?|collections?|expenses|datix|incidents?|messages?|calls?|texts?|invoices?|bills?|post|mail|reports?|recordings?|videos?|files?|results?|figures|feedback|voicemails?|comments?|questions?|money|stuff|things|homework|boxes|orders?|parcels?|jobs|tasks|bugs?|issues?|errors?|sales|takings|data|papers?|slides|actions?|points|boots|clothes|shirts?|tea|pizza|curry|cake) (?:\p{L}+ )?$/iu;

/** As in "Cancel the papers from 20 February". */
const CHANGE_FIRST = /^(?:cancel|redirect|stop|pause|hold|start|restart|change)(?!\p{L})/iu;

/** As in "New hours from Monday" and "Crane booked from Monday", unlike in "Photos from Monday". */
const STARTING_BEFORE =
  /(?<!\p{L})(?:hours|prices|timetable|booked|hired?|rent(?:ed|al)?|leave|holiday|off|away|abroad|working|wfh|in|rota|job|lates|earlies|nights|room \d+|open|closed|available|cover|begins?|starts?|starting|back|\d+ (?:days|nights|weeks)) $/iu;

/** What stands before any day or time that isn't when the task is due. */
const BEFORE_OTHER_TIME = [
  SINCE_BEFORE,
  BETWEEN_BEFORE,
  IF_BEFORE,
  TOLD_BEFORE,
  CONFIRM_BEFORE,
  MOVED_BEFORE,
  INSTEAD_BEFORE,
  PERIOD_END_BEFORE,
];

/** Whether words that could be a date say what the task is rather than when it is due. */
export function isPartOfTitle(phrase: PhraseInText, isRange: boolean, context: DateContext): boolean {
  const { text, start, before, day, clock, end, startsWith, isFollowedBy } = phrase;
  const { now } = context;
  if (!day && NEW_TIME_BEFORE.test(before)) return false;
  if (isPartOfName(phrase) || isOtherNumber(phrase)) return true;
  if (isUnlikelyDay(phrase, context) || isPartOfForeignTitle(phrase, isRange)) return true;
  if (BEFORE_OTHER_TIME.some((pattern) => pattern.test(before))) return true;
  const keepsDay = day && !hasExactTime(clock) && isFollowedBy(NEW_TIME_AFTER);
  if (isFollowedBy(MOVED_AFTER) && !keepsDay) return true;
  // Unlike in "Tom wants the 10 o'clock on Tuesday".
  const isAppointment =
    day && /(?<!\p{L})the +$/iu.test(before) && startsWith(/\d/y) && !isFollowedBy(OTHER_WORD);
  if (TITLE_BEFORE.test(before) && !LETTER_BEFORE.test(before) && !isAppointment) return true;
  const isWhole = day && (hasExactTime(clock) || !isFollowedBy(OTHER_WORD));
  if (FOR_OWNER_BEFORE.test(before) && !isWhole) return true;
  if (startsWith(SHORT_DATE) && NUMBER_BEFORE.test(before)) return true;
  const span = SPAN_BEFORE.exec(before);
  if (span && (span.groups?.relation || startsWith(BEFORE))) return true;
  if (MOVE_BEFORE.test(before) && end < text.trimEnd().length) return true;

  const isBeforeWord = isFollowedBy(OTHER_WORD);
  // With a weekday, as in "Minutes of Monday meeting".
  const isDated = day?.kind === 'date' || (day?.kind === 'weekday' && isBeforeWord);
  // As in "Oil change van Jan 11", which isn't Dutch.
  const isEnglishVan =
    ENGLISH_VAN.test(before) ||
    / Van +$/.test(before) ||
    (/van $/i.test(before) && startsWith(/(?:by|\p{L}{3,}) \d/uy));
  if (isDated && !hasExactTime(clock) && DATED_BEFORE.test(before) && !isEnglishVan) return true;
  // As in "Snacks for sat game".
  const isBeforeLesson = isFollowedBy(LESSON_AFTER);
  if (
    startsWith(ANY_WEEKDAY) &&
    !clock &&
    isBeforeWord &&
    !isBeforeLesson &&
    /(?<!\p{L})for +$/iu.test(before)
  )
    return true;
  // As in "Print labels best before 28 Feb" and "Swap shift Friday for Monday".
  if (startsWith(BEFORE) && /(?<!\p{L})best $/iu.test(before)) return true;
  if (startsWith(/by /iy) && /(?<!\p{L})(?:use|sell) $/iu.test(before)) return true;
  if (SWAP_BEFORE.test(before) && (isFollowedBy(FOR_OTHER_DAY) || startsWith(/for /iy))) return true;
  const describesObject = OBJECT_BEFORE.test(before) || OWNER_BEFORE.test(before);
  if (startsWith(ANY_WEEKDAY) && !hasExactTime(clock) && isBeforeWord && describesObject) return true;
  // As in "Buy Halloween sweets" and "Pay for the NYE party".
  if (day?.isHoliday && isBeforeWord && JOB_BEFORE.test(before)) return true;

  if (TELL_BEFORE.test(before) && CONTRAST.test(text.slice(start, end))) return true;
  if (isFollowedBy(ELSEWHERE_AFTER) || (startsWith(BIRTHDAY) && NAME_BEFORE.test(before))) return true;
  if (!day && startsWith(/(?:by|before) /iy) && RETURN_BEFORE.test(before)) return true;
  if (!day && CLOSING_BEFORE.test(before)) return true;
  if (startsWith(/after \d/iy) && NOISE_BEFORE.test(before)) return true;
  if (day) {
    if (OFF_BEFORE.test(before) || ASK_BEFORE.test(before)) return true;
    if (COVER_BEFORE.test(before) && isFollowedBy(SHIFT_AFTER)) return true;
    if (startsWith(/on /iy) && isBeforeWord && NOTES_BEFORE.test(before)) return true;
    if ((ABOUT_BEFORE.test(before) && !startsWith(TIME)) || isFollowedBy(CONFIRM_AFTER)) return true;
    // As in "Plan the meals for next week".
    if (/week|month|year/.test(day.grain) && (PERIOD_BEFORE.test(before) || startsWith(/for /iy)))
      return true;
    // As in "Move Ann to 4 Friday".
    if (MOVE.test(before) && / to \d\d?(?:[:.]\d\d)? +$/.test(before)) return true;
    if (day.isYearly && isFollowedBy(OLD_YEAR)) return true;
    if (startsWith(END_OF_MONTH) && isBeforeWord && !isFollowedBy(JOB_AFTER)) return true;
  } else if ((startsWith(BEFORE_TIME) || ABOUT_BEFORE.test(before)) && EVENT_AFTER.test(text.slice(end)))
    return true;
  else if (
    (startsWith(MOVED_TO_TIME) && !/tonight$/i.test(text.slice(start, end))) ||
    (startsWith(TIME) && OF_BEFORE.test(before))
  )
    return true;
  // As in "Send minutes from Jan 8 meeting".
  if (day?.kind && isBeforeWord && !clock && startsWith(FROM) && FROM_PAST_BEFORE.test(before)) return true;
  if (day?.kind) {
    if (QUESTION_BEFORE.test(before) || (startsWith(/for /iy) && THANKS_BEFORE.test(before))) return true;
    if (isRange && (BOOK_BEFORE.test(before) || isFollowedBy(REQUEST_AFTER))) return true;
    if (/^(?:\p{L}+ )?\d/u.test(text.slice(start, end)) && LEAVE_BEFORE.test(before)) return true;
  }
  if (day?.kind === 'date' && LIST_BEFORE.test(before)) return true;
  if (day?.kind === 'weekday') {
    if (DONE_BEFORE.test(before) || isFollowedBy(MONTH_AFTER)) return true;
    // Unlike in "Open Saturday 8am".
    if (FREE_BEFORE.test(before) && !(hasExactTime(clock) && /^open $/i.test(before))) return true;
    if (!clock && isFollowedBy(NUMBER_AFTER)) return true;
  }

  if ((day ?? clock?.isInterval) && startsWith(FROM) && MOVE.test(text)) return true;
  if (clock?.isInterval && startsWith(/from \S+ to /iy) && CHANGE_AMOUNT.test(before)) return true;
  // As in "Move Ann's 3pm to 4pm" and "Move 3pm to 4pm tomorrow".
  if (
    (!day || (MOVE_FIRST.test(before) && !/^shift /i.test(before))) &&
    clock?.isInterval &&
    (MOVE.test(before) || MOVE_FIRST.test(before)) &&
    text.slice(start, end).includes(' to ')
  )
    return true;
  // Unlike in "Office move 13-14 March".
  const isMove = MOVE.test(text) && !/\d(?:st|nd|rd|th)? ?[-–] ?\d/.test(text.slice(start, end));
  if (isRange && day?.kind === 'weekday' && SWAP_BEFORE.test(before)) return true;
  if (isRange) return isMove || (startsWith(FROM) && CHANGE.test(text));
  if (day && startsWith(TARGET) && (MOVE.test(text) || CHANGE.test(text))) return true;
  // "From January 4" is a start if that day is near, and otherwise the past day of a letter.
  const isStart =
    (day?.kind === 'date' &&
      day.date >= startOfDay(now) &&
      day.date < addMonths(now, 6) &&
      (!FROM_PAST_BEFORE.test(before) || CHANGE_FIRST.test(before))) ||
    STARTING_BEFORE.test(before) ||
    (day?.kind === 'weekday' && end === text.trimEnd().length && !FROM_PAST_BEFORE.test(before));
  if (day?.kind && !hasExactTime(clock) && startsWith(FROM) && !(isStart && startsWith(/from /iy)))
    return true;
  if (day && hasExactTime(clock)) return false;
  return startsWith(/for /iy) && /\S +$/.test(before) && isBeforeWord && !isBeforeLesson;
}
