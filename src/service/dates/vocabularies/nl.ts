/*
 * Supplies the Dutch words for dates, times, spans and repetitions. Much of it separates everyday
 * words from their use in a date, by looking at what stands before or after them.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "Morgen" is tomorrow or the morning. After "9 uur " it can't be a part of the day, which leaves
 * tomorrow, and after "goede " it can't be tomorrow. "Zo" also means "so", so without a dot it
 * needs a time, date or similar beside it, as in "zo 12:30". "Voor 10 u" passes as a time, "voor
 * 10 personen" does not. "Half 9" is 8:30 and "kwart voor 9" is 8:45.
 */
export const nl: Vocabulary = {
  on: 'op |voor |tegen |tot |uiterlijk |vanaf |deze |dit |komende |aanstaande |de ',
  days: "gisteren, vandaag, (?<!(?:goede|’s|'s) )morgen, overmorgen",
  weekdays: 'maandag, dinsdag, woensdag, donderdag, vrijdag, zaterdag, zondag',
  shortWeekdays:
    'ma\\.?, di\\.?, woe?\\.?, do\\.?, vr\\.?, za\\.?, zo(?:\\.|(?= (?:om )?(?:half|kwart (?:over|voor)) \\d| (?:na)?middag|(?<=\\d(?: ?uur| ?u)? zo)(?: *$| [(]))|(?= (?:om |vanaf |van |voor |tot |rond |tegen )?\\d\\d?(?:[-/:.]\\d| ?u(?:ur)?(?!\\p{L})| \\p{L})))',
  next: 'volgende?',
  weekend: 'weekend',
  months:
    'januari|jan\\.?, februari|feb\\.?, maart|mrt\\.?, april|apr\\.?, mei, juni|jun\\.?, juli|jul\\.?, augustus|aug\\.?, september|sept?\\.?, oktober|okt\\.?, november|nov\\.?, december|dec\\.?',
  units: 'minuut|minuten|min\\.?, uur|uren, dag(?:en)?, we(?:ek|ken), maand(?:en)?, ja(?:ar|ren)',
  spans: 'over #, binnen #',
  dayOfMonth: 'de #(?:st)?e',
  hasPlainDays: true,
  hasDashes: true,
  halfHour: 'over een half ?uur',
  numbers: 'één|een, twee, drie, vier, vijf, zes, zeven, acht, negen, tien, elf, twaalf',
  at: '^om ',
  maybeAt:
    'om |van (?=\\d\\d?[:.]\\d\\d)|rond |tegen |vanaf |(?:voor|tot|na) (?=\\d\\d?(?:[:.]\\d\\d| ?u(?:ur)?(?!\\p{L})))',
  hour: ' ?uur| ?u(?=\\d)| ?u\\b',
  isHourDuration: true,
  isTwelveHour: true,
  parts:
    "ochtend|[’']s ochtends|(?<!(?:\\d|uur|u|[ap]m|half \\p{L}+) )morgen|[’']s morgens|vroeg, middaguur, middag|[’']s middags|namiddag, avond|[’']s avonds, nacht|[’']s nachts",
  fractionsBefore: { 'half ': -30, 'kwart over ': 15, 'kwart voor ': -15 },
  from: 'van ',
  to: ' tot ',
  todayParts: 'vanochtend|vanmorgen, , vanmiddag, vanavond, vannacht',
  between: 'tussen # en ',
  every: 'elke?|iedere?|om de',
  other: 'tweede|andere|eerste|laatste',
  everyUnits: 'werkdag|ochtend|avond|weekend|middag',
  repeated:
    "dagelijks|wekelijks|maandelijks|jaarlijks|op werkdagen|doordeweeks|[’']?s? ?(?:maan|dins|woens|donder|vrij|zater|zon)dags|op (?:maan|dins|woens|donder|vrij|zater|zon)dagen",
};
