/*
 * Supplies the Norwegian words for dates, times and repetitions. Variants such as "syv" and "sju"
 * share one place in their list, because the place gives the number.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * Fractions stand before the hour and are added to it: "halv 9" is 8:30, "kvart over 8" is 8:15
 * and "kvart på 9" is 8:45. The second place of `todayParts` is blank, so that the afternoon stays
 * third as in `parts`.
 */
export const no: Vocabulary = {
  on: 'på |den |til |innen |senest |fra |førstkommende |nå ',
  days: 'i ?går, i ?dag, i ?morgen, i ?overmorgen',
  weekdays: 'mandag, tirsdag, onsdag, torsdag, fredag, lørdag, søndag',
  shortWeekdays: 'man\\.?, tirs?\\.?, ons\\.?, tors?\\.?, fre\\.?, lør\\.?, søn\\.?',
  next: 'neste',
  weekend: 'helgen?|helga',
  months:
    'januar|jan\\.?, februar|feb\\.?, mars, april|apr\\.?, mai, juni, juli, august|aug\\.?, september|sep\\.?, oktober|okt\\.?, november|nov\\.?, desember|des\\.?',
  units: 'minutt(?:er)?|min\\.?, timer?, dag(?:er)?, uker?, måned(?:er)?, år',
  spans: 'om #',
  halfHour: 'om en halvtime|om en halv time',
  numbers: 'en|ett?, to, tre, fire, fem, seks, syv|sju, åtte, ni, ti, elleve, tolv',
  at: 'kl(?:okken|okka|\\.)? ?',
  parts:
    'morgen|om morgenen|tidlig|formiddag|på formiddagen, midt på dagen, ettermiddag|på ettermiddagen, kveld|om kvelden|på kvelden, natt|om natten',
  fractionsBefore: { 'halv ': -30, 'kvart over ': 15, 'kvart på ': -15 },
  todayParts: 'i morges, , i ?ettermiddag, i ?kveld, i ?natt',
  between: 'mellom # og ',
  every: 'hver(?:t)?',
  other: 'annen|annet|andre|første|siste',
  everyUnits: 'hverdag|morgen|kveld|helg',
  repeated: 'daglig|ukentlig|månedlig|årlig|på hverdager|på (?:man|tirs|ons|tors|fre|lør|søn)dager|hverdager',
};
