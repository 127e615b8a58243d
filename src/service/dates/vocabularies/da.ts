/*
 * Danish wording for days, times and spans, as regular expression pieces in slots whose order
 * gives their meaning, from Monday to Sunday or from minute to year.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * The empty second slot in todayParts stands where parts has "middag"; without it, "i eftermiddag"
 * would move into the place of noon. "Halv 8" is 8:00 less 30 minutes, so 7:30, half an hour
 * before the hour it names.
 */
export const da: Vocabulary = {
  on: 'på |den |til |senest |inden |fra |nu |d\\. ',
  days: 'i ?går, i ?dag, i ?morgen, i ?overmorgen',
  weekdays: 'mandag, tirsdag, onsdag, torsdag, fredag, lørdag, søndag',
  shortWeekdays: 'man\\.?, tirs?\\.?, ons\\.?, tors?\\.?, fre\\.?, lør\\.?, søn\\.?',
  next: 'næste',
  weekend: 'weekend(?:en)?',
  months:
    'januar|jan\\.?, februar|feb\\.?, marts, april|apr\\.?, maj, juni, juli, august|aug\\.?, september|sep\\.?, oktober|okt\\.?, november|nov\\.?, december|dec\\.?',
  units: 'minut(?:ter)?|min\\.?, timer?, dage?, uger?, måned(?:er)?, år',
  spans: 'om #',
  halfHour: 'om en halv time',
  numbers: 'en|et, to, tre, fire, fem, seks, syv, otte, ni, ti, elleve, tolv',
  at: 'kl(?:okken|\\.)? ?',
  parts:
    'morgen|om morgenen|formiddag|om formiddagen, middag|til middag, eftermiddag|om eftermiddagen, aften|om aftenen, nat|om natten',
  fractionsBefore: { 'halv ': -30, 'kvart over ': 15, 'kvart i ': -15 },
  todayParts: 'i morges, , i ?eftermiddag, i ?aften, i ?nat',
  between: 'mellem # og ',
  every: 'hver(?:t|en)?',
  other: 'anden|andet|første|sidste',
  repeated: 'dagligt?|ugentligt?|månedligt?|årligt?|om (?:man|tirs|ons|tors|fre|lør|søn)dagen|hverdage',
};
