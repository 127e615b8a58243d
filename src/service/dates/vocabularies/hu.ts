/*
 * Supplies the Hungarian words and endings for dates, times and repetitions. Case endings are
 * written into the weekdays and units, so "hétfőn" and "hétfőre" both stay in the first place of
 * their list, which is Monday.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * Fractions count from the hour that follows: "fél 9" is 8:30, "negyed 9" is 8:15 and "háromnegyed
 * 9" is 8:45. The lookbehind accepts "de" after a digit, as in "9 de.", but not after a letter or
 * comma. Its comma has no space after it, unlike those that separate entries.
 */
export const hu: Vocabulary = {
  on: 'ezen a |az? |e |jövő(?= hétvégén) ',
  days: 'tegnap, ma, holnap(?:ra|ig)?, holnapután(?:ra|ig)?',
  weekdays:
    'hétfő(?:n|ig|re)?, kedd(?:en|ig|re)?, szerd(?:a|án|áig|ára), csütörtök(?:ön|ig|re)?, péntek(?:en|ig|re)?, szombat(?:on|ig|ra)?, vasárnap(?:ig|ra)?',
  next: 'jövő(?: heti)?|következő|jövő hét',
  weekend: 'hétvégén|hétvégére',
  months:
    'január|jan\\.?, február|febr?\\.?, március|márc\\.?, április|ápr\\.?, május|máj\\.?, június|jún\\.?, július|júl\\.?, augusztus|aug\\.?, szeptember|szept\\.?, október|okt\\.?, november|nov\\.?, december|dec\\.?',
  units:
    'perc(?:en)?, ór(?:a|án)|órá(?:n|ban), nap(?:on)?, hét(?:en)?|héten, hónap(?:on|ban)?, év(?:en|ben)?',
  spans: '# múlva, @ múlva, # belül',
  halfHour: 'fél óra múlva',
  numbers: 'egy, kettő|két, három, négy, öt, hat, hét|hétkor, nyolc, kilenc, tíz, tizenegy, tizenkettő',
  isMonthFirst: true,
  dayMark: '(?:-?j?[aei]i?n|-?j?[aei]ig|-?j?[ae]?r[ae]|\\.)',
  hour: '(?:-?kor| ?órakor| ?óra(?:ig|kor)?)',
  // "De" is also the word for "but".
  parts:
    'reggel|délelőtt|(?<![\\p{L},] ?)de\\.?, délben, délután|(?<![\\p{L},] ?)du\\.?, este, éjjel|éjszaka',
  fractionsBefore: { 'fél ': -30, 'negyed ': -45, 'háromnegyed ': -15 },
  after: '-?(?:kor|ig|ra|re|tól|től)',
  every: 'minden',
  other: 'második|első|utolsó',
  everyUnits: 'reggel|este|hétköznap|hétvégén|munkanap',
  repeated:
    'naponta|hetente|havonta|évente|hétköznaponként|(?:hétfő|kedd|szerdá|csütörtökö|péntek[e]?|szombato|vasárnapo)nként',
};
