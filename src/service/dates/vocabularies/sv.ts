/*
 * Supplies the Swedish words for dates, times and repetitions. Optional spaces accept both "i dag"
 * and "idag" without a second entry.
 */
import type { Vocabulary } from '../Vocabulary';

export const sv: Vocabulary = {
  on: 'på |den |till |senast |före |innan |från |nu |i(?= helgen) ',
  days: 'i ?går, i ?dag, i ?morgon|imorrn|i morrn, i ?övermorgon',
  weekdays: 'måndag, tisdag, onsdag, torsdag, fredag, lördag, söndag',
  shortWeekdays: 'mån\\.?, tis\\.?, ons\\.?, tors\\.?, fre\\.?, lör\\.?, sön\\.?',
  next: 'nästa',
  weekend: 'helgen?',
  months:
    'januari|jan\\.?, februari|feb\\.?, mars, april|apr\\.?, maj, juni, juli, augusti|aug\\.?, september|sept?\\.?, oktober|okt\\.?, november|nov\\.?, december|dec\\.?',
  units: 'minut(?:er)?|min\\.?, timm(?:e|ar)|tim, dag(?:ar)?, veck(?:a|or), månad(?:er)?, år',
  spans: 'om #',
  dayOfMonth: 'den #(?::[ae])?',
  hasPlainDays: true,
  halfHour: 'om en halvtimme',
  numbers: 'en|ett, två, tre, fyra, fem, sex, sju, åtta, nio, tio, elva, tolv',
  at: '(?:från |före |efter |till )?kl(?:ockan|\\.)? ?',
  parts:
    'morgon|på morgonen|bitti|förmiddag|på förmiddagen, mitt på dagen, eftermiddag|på eftermiddagen, kväll|på kvällen, natt|på natten',
  fractionsBefore: { 'halv ': -30, 'kvart över ': 15, 'kvart i ': -15 },
  todayParts: 'i morse, , i ?eftermiddag, i ?kväll, i ?natt',
  between: 'mellan # och ',
  every: 'varje|var|vart',
  other: 'annan|vartannat|andra|första|sista|tredje',
  everyUnits: 'vardag|morgon|kväll|helg',
  repeated:
    'dagligen|veckovis|månadsvis|årligen|(?:varannan|vartannat) \\p{L}+|på (?:mån|tis|ons|tors|fre|lör|sön)dagar(?:na)?|på vardagar|vardagar',
};
