/*
 * Supplies the Slovak words for dates, times and repetitions. Entries list the case forms of a
 * word together, as with "streda" and "stredu", so that each form keeps the same place.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "Po" is Monday only before a number with a dot and another digit, as in "po 15.3.". The numbers
 * include the ordinals used for hours, such as "ôsmej". Fractions lead up to the named hour:
 * "štvrť na 9" is 8:15, "pol 9" is 8:30 and "trištvrte na 9" is 8:45.
 */
export const sk: Vocabulary = {
  on: 'vo? |na |do |dňa |od |tento |túto ',
  days: 'včera, dnes, zajtra, pozajtra',
  weekdays:
    'pondel(?:ok|ka), utor(?:ok|ka), stred[auy], štvrt(?:ok|ka), piat(?:ok|ka|ku), sobot[auy], nedeľ[aue]|nedele',
  // "Po 15:00" is also "after 15:00".
  shortWeekdays: 'po(?= \\d\\d?\\.\\d), ut, st, št, pi, so, ne',
  next: 'budúc[iuae]|budúci|budúc(?:om|ej)|ďalš(?:í|iu)',
  weekend: 'víkendu?',
  months:
    'januára?, februára?, mar(?:ec|ca), apríla?, mája?, júna?, júla?, augusta?, septembra?|september, októbra?|október, novembra?|november, decembra?|december',
  units:
    'minút[uy]?|min, hodin[auy]?|hodín, deň|dn[ií]|dní, týžd(?:eň|ne|ňov|ni), mesiac(?:e|ov|i)?, rok[uy]?|rokov',
  spans: 'o #, o @',
  halfHour: 'o pol hodiny|o polhodinu',
  numbers:
    'jed(?:en|nu|na|nej)|prvej, dv[ae]|druhej, tri|tretej, štyri|štvrtej, päť|piatej, šesť|šiestej, sedem|siedmej, osem|ôsmej, deväť|deviatej, desať|desiatej, jedenásť|jedenástej, dvanásť|dvanástej',
  maybeAt: 'o |do |od ',
  hour: ' ?h(?:od(?:in(?:e|y)?)?)?\\.?',
  isHourDuration: true,
  parts: 'ráno|doobeda|dopoludnia, na obed|napoludnie, poobede|popoludní, večer, v noci',
  fractionsBefore: { 'pol ': -30, 'štvrť na ': -45, 'trištvrte na ': -15 },
  from: 'od ',
  to: ' do ',
  between: 'medzi # a ',
  every: 'každ(?:ý|ú|é|ého)',
  other: 'druh(?:ý|ú|é)|prv(?:ý|ú)|posledn(?:ý|ú)|pracovný',
  repeated: 'denne|týždenne|mesačne|ročne',
};
