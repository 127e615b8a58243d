/*
 * German wording for days, times and spans, as regular expression pieces in ordered slots. Many of
 * the words have a second meaning, so lookarounds decide by the neighbouring words whether one
 * counts. As a comma and a space part the slots, a comma inside a pattern is followed by \s
 * instead of a space, which would cut the pattern in two.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "So" is also an ordinary word, so without its dot it needs a fitting sequel: "so 15 uhr" passes,
 * "so 15 leute" doesn't. In the same way, "vor 9 uhr" can introduce a time, but "vor 9 tagen"
 * can't. Fractions count from the full hour named last, even with "halb" between: "fünf vor halb
 * 8" is 8:00 less 35 minutes, so 7:25, and "viertel 8" is 7:15.
 */
export const de: Vocabulary = {
  on: 'erst |gleich |für |am |vom |von |an |bis |vor |spätestens |ab |zum |dem |den |diese[nrms]? |kommende[nrms]? ',
  days: 'gestern, heute|heut, (?<!guten )morgen, übermorgen',
  weekdays: 'montags?(?<!s), dienstag, mittwoch, donnerstag, freitag, samstag|sonnabend, sonntag',
  shortWeekdays:
    'mo\\.?, di\\.?, mi\\.?, do\\.?, fr\\.?, sa\\.?, so(?:\\.|(?= *$|,\\s(?:um\\s)?\\d| [(\\p{Lu}]| (?:um|ab|von|gegen) \\d| \\d\\d?(?: bis \\d|\\. ?[\\d\\p{L}]|:\\d|[-–]\\d\\d?(?: ?uhr|:\\d| *$)| ?(?:uhr|h)(?!\\p{L}))))',
  next: '(?<!(?:anfang|mitte|ende) )(?:nächste|naechste)[nrms]?',
  weekend: 'wochenende',
  months:
    'januar|jänner|jan\\.?, februar|feber|feb\\.?, märz|maerz|mär\\.?, april|apr\\.?, mai, juni|jun\\.?, juli|jul\\.?, august|aug\\.?, september|sept?\\.?, oktober|okt\\.?, november|nov\\.?, dezember|dez\\.?',
  units: 'minuten?|min\\.?, stunden?|std\\.?, tage?n?, wochen?, monate?n?, jahre?n?',
  spans: 'in #, heute in #',
  halfHour: 'in einer halben stunde',
  numbers: 'eins?|eine[mnr]?, zwei, drei, vier, fünf, sechs, sieben, acht, neun, zehn, elf, zwölf',
  // "Um 12 Kuchen holen" is a time, but "Preis um 5 Euro senken" has an amount.
  at: '^um ',
  maybeAt: 'um |gegen |ab |bis |(?:nach|vor|für) (?=\\d\\d?(?:[:.]\\d\\d)? ?uhr)',
  hour: ' ?(?:uhr|h)',
  isHourDuration: true,
  // "15 Uhr morgen" is tomorrow.
  parts:
    'morgens|(?<!(?:\\d|uhr|h|[ap]m|(?:halb|viertel) \\p{L}+) )morgen|früh|vormittags?|am (?:morgen|vormittag), mittags?|am mittag, nachmittags?|am nachmittag, abends?|am abend, nachts?|in der nacht',
  fractionsBefore: {
    'halb ': -30,
    '(?:5|fünf) nach halb ': -25,
    '(?:5|fünf) vor halb ': -35,
    '(?:5|fünf) nach ': 5,
    '(?:5|fünf) vor ': -5,
    '(?:10|zehn) nach ': 10,
    '(?:10|zehn) vor ': -10,
    'viertel nach ': 15,
    'viertel vor ': -15,
    '(?:dreiviertel|3/4) ': -15,
    'viertel ': -45,
  },
  from: 'von ',
  to: ' bis ',
  between: 'zwischen # und ',
  every: 'jede[nrms]?|alle',
  other: 'zweite[nrms]?|dritte[nrms]?|andere[nrms]?|erste[nrms]?|letzte[nrms]?|paar',
  everyUnits: 'werktage?|arbeitstage?|wochenende|wochentage?|morgen|abend|nachmittag|vormittag|mittag|nacht',
  repeated:
    'täglich|wöchentlich|monatlich|jährlich|stündlich|werktags|wochentags|(?:mon|diens|donners|frei|sams|sonn)tags|mittwochs',
};
