/*
 * Finnish wording for days, times and spans, as regular expression pieces in ordered slots.
 * Finnish puts much of what other languages say with prepositions into word endings, so a slot
 * lists the inflected forms of its word, such as "kahdelta" beside "kaksi", and a new word needs
 * its forms as well.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * In spans, the placeholder comes first because "päästä" and "kuluttua" follow the amount. The two
 * empty slots in todayParts hold the places of noon and afternoon, so that "tänä iltana" stays
 * fourth, like "illalla" in parts. "Varttia vaille 8" is 8:00 less 15 minutes, so 7:45.
 */
export const fi: Vocabulary = {
  on: 'ensi(?= viikonloppuna) |tänä |viimeistään |ennen ',
  days: 'eilen, tänään, huomenna|huomiseksi|huomiseen, ylihuomenna',
  weekdays:
    'maanantai(?:na|ksi|hin)?, tiistai(?:na|ksi|hin)?, keskiviikko(?:na|ksi|on)?|keskiviikkona, torstai(?:na|ksi|hin)?, perjantai(?:na|ksi|hin)?, lauantai(?:na|ksi|hin)?, sunnuntai(?:na|ksi|hin)?',
  shortWeekdays: 'ma, ti, ke, to, pe, la, su',
  next: 'ensi',
  weekend: 'viikonloppuna',
  months:
    'tammikuu(?:ta|n|ssa)?, helmikuu(?:ta|n|ssa)?, maaliskuu(?:ta|n|ssa)?, huhtikuu(?:ta|n|ssa)?, toukokuu(?:ta|n|ssa)?, kesäkuu(?:ta|n|ssa)?, heinäkuu(?:ta|n|ssa)?, elokuu(?:ta|n|ssa)?, syyskuu(?:ta|n|ssa)?, lokakuu(?:ta|n|ssa)?, marraskuu(?:ta|n|ssa)?, joulukuu(?:ta|n|ssa)?',
  units:
    'minuut(?:ti|in|tia)|min, tunti|tunnin|tuntia, päivä[nä]?, viik(?:ko|on|kon|koa|olla)|viikon, kuukau(?:si|den|tta)|kuussa, vuo(?:si|den|tta|nna)|vuonna',
  spans: '# päästä, # kuluttua, @ päästä, @ kuluttua',
  halfHour: 'puolen tunnin (?:päästä|kuluttua)',
  numbers:
    'yksi|yhden|yhdeltä, kaksi|kahden|kahdelta, kolmen?|kolmelta, neljän?|neljältä, viisi|viiden|viideltä, kuusi|kuuden|kuudelta, seitsemän|seitsemältä, kahdeksan|kahdeksalta, yhdeksän|yhdeksältä, kymmenen|kymmeneltä, yksitoista, kaksitoista',
  at: 'kello |klo\\.? ?',
  parts: 'aamulla|aamupäivällä, keskipäivällä|päivällä, iltapäivällä, illalla, yöllä',
  hasPartsFirst: true,
  fractionsBefore: { 'puoli ': -30, 'varttia yli ': 15, 'varttia vaille ': -15 },
  todayParts: 'tänä aamuna, , , tänä iltana, tänä yönä',
  every: 'joka',
  other: 'toinen|toisena|ensimmäinen|kolmas',
  everyUnits: 'arkipäivä|aamu|ilta|viikonloppu',
  repeated:
    'päivittäin|viikoittain|kuukausittain|vuosittain|arkisin|aamuisin|iltaisin|(?:maanantai|tiistai|torstai|perjantai|lauantai|sunnuntai|keskiviikko)sin|keskiviikkoisin',
};
