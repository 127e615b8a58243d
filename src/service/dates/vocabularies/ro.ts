/*
 * Supplies the Romanian words for dates, times and repetitions. The lists go by position, so the
 * three blanks that open `todayParts` are needed to keep "diseară" in the place of the evening.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "Luni" is Monday as well as the plural of month, and "luni de miere" is neither, so that is
 * excluded from the weekdays. "Mai" is May in "5 mai", but not before another word, as in "mai
 * mult". "9 fără un sfert" is 8:45.
 */
export const ro: Vocabulary = {
  on: 'pe |pentru |până |de |din |în |la(?= sfârșitul) ',
  days: 'ieri, azi|astăzi, mâine, poimâine',
  weekdays: 'luni(?! de miere), marți, miercuri, joi, vineri, sâmbătă, duminică',
  next: 'viitoare|viitor|următoare|următorul',
  weekend: 'weekend(?:ul)?',
  months:
    'ianuarie|ian\\.?, februarie|feb\\.?, martie, aprilie|apr\\.?, mai(?! \\p{L}), iunie, iulie, august|aug\\.?, septembrie|sept\\.?, octombrie|oct\\.?, noiembrie|nov\\.?, decembrie|dec\\.?',
  units: 'minute?|min, or[aăe], zi(?:le|ua)?, săptămân[aăi]|săptămâna, lun[aăi]|luni, an(?:i|ul)?',
  spans: 'peste #, în #',
  halfHour: 'peste (?:o )?jumătate de oră',
  numbers: 'un[ua]?|o, două|doi, trei, patru, cinci, șase, șapte, opt, nouă, zece, unsprezece, douăsprezece',
  at: 'la ora |ora ',
  maybeAt: 'la ',
  parts:
    'dimineața|dimineață, la prânz|prânz(?! la ), după-amiaza|după-amiază|după masa, seara|seară, noaptea|noapte',
  fractionsAfter: { ' și jumătate| jumate| jumătate': 30, ' și un sfert': 15, ' fără un sfert': -15 },
  todayParts: ', , , diseară|astă-seară|în seara asta, la noapte',
  every: 'fiecare|în fiecare|la fiecare|tot la',
  other: 'prim[ai]|a doua',
  everyUnits: 'dimineață|seară|weekend',
  // Without accents, "sâmbăta" and "duminica" are also a single day.
  repeated:
    'zilnic|săptămânal|lunar|anual|lunea|marțea|miercurea|joia|vinerea|o dată pe (?:zi|săptămână|lună|an)',
};
