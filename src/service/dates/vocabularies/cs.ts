/*
 * Czech wording for days, times and spans, held as pieces of regular expressions. In lists such as
 * the weekdays, a comma and a space part the slots and | parts the spellings within one, so
 * position carries the meaning: the third day word is tomorrow, and a slot dropped before it would
 * make it today.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * Fractions are minutes from the hour that follows: "čtvrt na 8" is 8:00 less 45, so 7:15.
 * "Poledne" shares the twelfth number slot, but after a space it needs a "v" before that.
 */
export const cs: Vocabulary = {
  on: 've? |na |do |dne |od |tento |tuto |toto |příští(?= víkend) ',
  days: 'včera, dnes|dneska, zítra, pozítří|pozítřku',
  weekdays: 'pondělí|pondělka, úterý|úterka, střed[auy], čtvrt(?:ek|ka), pát(?:ek|ku), sobot[auy], neděl[ei]',
  // "Po 15:00" is also "after 15:00".
  shortWeekdays: 'po(?= \\d\\d?\\.\\d), út, st, čt, pá, so, ne',
  next: 'příští',
  weekend: 'víkendu?',
  months:
    'led(?:en|na), únor[ay]?, břez(?:en|na), dub(?:en|na), květ(?:en|na), červ(?:en|na), červen(?:ec|ce), srp(?:en|na), září, říj(?:en|na), listopadu?, prosin(?:ec|ce)',
  units: 'minut[uy]?|min, hodin[auy]?, den|dn[yíůe]|dní, týd(?:en|ny|nu|nů), měsíc[eůi]?, rok[uy]?|let',
  spans: 'za #, za @',
  halfHour: 'za půl hodiny',
  numbers:
    'jed(?:en|nu|na|né)|první, dv[aěo]u?|druhé, tři|třetí, čtyři|čtvrté, pět|páté, šest|šesté, sedm|sedmé, osm|osmé, devět|deváté, deset|desáté, jedenáct|jedenácté, dvanáct|dvanácté|(?<![^v] )poledne',
  at: 'v (?=poledne)',
  maybeAt: 've? |o |na (?=\\d\\d?[:.]\\d\\d)',
  hour: ' ?h(?:od(?:in(?:y|u|ách)?)?)?\\.?',
  isHourDuration: true,
  parts: 'ráno|dopoledne, v poledne|poledne, odpoledne, večer, v noci',
  fractionsBefore: { 'půl ': -30, 'čtvrt na ': -45, 'tři ?čtvrtě na ': -15 },
  from: 'od ',
  to: ' do ',
  between: 'mezi # a ',
  every: 'každ(?:ý|ou|é|ého)',
  other: 'druh(?:ý|ou|é)|první|poslední|pracovní',
  repeated: 'denně|týdně|měsíčně|ročně|každodenně',
};
