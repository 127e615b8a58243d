/*
 * Supplies the Italian words for dates, times, spans and repetitions. The lists are read by
 * position, so `todayParts` has blanks for noon and afternoon, which keep "stasera" and "stanotte"
 * level with "sera" and "notte" in `parts`.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "Domattina" is matched in two pieces: the lookahead takes only "dom" as tomorrow and leaves
 * "attina" for the morning in `parts`. Without it, "dom" would also be tomorrow where it is short
 * for Sunday. "Delle 9:30" passes as a time, but "delle 9" does not. "Alle 9 meno un quarto" is
 * 8:45, as the fraction is added to the named hour.
 */
export const it: Vocabulary = {
  on: "al più tardi |entro e non oltre |della(?= (?:prossima )?settimana) |per |il |la |entro |dal? |fino al? |questo |questa |nel |in |di |l[’']",
  // "Domattina" is tomorrow morning.
  days: 'ieri, oggi, domani|dom(?=attina), dopodomani|dopo domani',
  weekdays: 'lunedì, martedì, mercoledì, giovedì, venerdì, sabato, domenica',
  shortWeekdays: 'lun\\.?, mar\\.?, mer\\.?, gio\\.?, ven\\.?, sab\\.?, dom\\.?',
  next: 'prossim[oa]',
  weekend: 'week-?end|fine settimana',
  months:
    'gennaio|gen\\.?, febbraio|feb\\.?, marzo, aprile|apr\\.?, maggio, giugno|giu\\.?, luglio|lug\\.?, agosto, settembre|sett\\.?, ottobre|ott\\.?, novembre|nov\\.?, dicembre|dic\\.?',
  units: 'minut[oi]|min, or[ae], giorn[oi], settiman[ae], mes[ei], ann[oi]',
  spans: 'tra #, fra #, entro #',
  dayOfMonth: 'giorno #(?! d), il #, (?:fino al|dal) #',
  hasPlainDays: true,
  halfHour: "(?:tra|fra) mezz[’']?ora",
  numbers:
    "un[ao’']?, due, tre, quattro, cinque, sei, sette, otto, nove, dieci, undici, dodici|(?<![^a] )mezzogiorno",
  at: "a (?=mezzogiorno)|per le (?=\\d)|delle (?=\\d\\d?[:.]\\d\\d)|alle ore |alle |all[’']|ore |dalle |a partire dalle |dopo le |verso le |entro le |fino alle ",
  isTwelveHour: true,
  parts:
    'mattina|attina|di mattina|del mattino|mattino, a mezzogiorno|mezzogiorno, pomeriggio|del pomeriggio|di pomeriggio, sera|di sera|della sera, notte|di notte',
  fractionsAfter: { ' e mezza| e mezzo| e trenta': 30, ' e un quarto': 15, ' meno un quarto': -15 },
  from: 'dalle ',
  to: ' alle ',
  todayParts: 'stamattina|stamani, , , stasera, stanotte',
  between: 'tra le # e le ',
  every: 'ogni|tutti i|tutte le',
  other: 'primo|ultimo|secondo',
  everyUnits:
    'mattin[ae]|ser[ae]|nott[ei]|pomeriggi[o]?|fine settimana|week-?end|giorno feriale|giorni feriali',
  repeated:
    "quotidianamente|settimanalmente|mensilmente|annualmente|(?:il|di) (?:lunedì|martedì|mercoledì|giovedì|venerdì|sabato)(?! (?:\\d|prossimo))|la domenica|una volta (?:al|alla|all[’']) ?\\p{L}+",
};
