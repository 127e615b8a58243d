/*
 * Holds the French words by which dates, times and repetitions are recognised in text, as
 * fragments of regular expressions. In the comma-separated lists the position carries the meaning,
 * from Monday or January onwards, while a bar separates alternatives for the same entry.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * The lookarounds settle words that have two uses. "De 14h" passes as a time, but "de 10h" passes
 * only with minutes, as in "de 10h30". "Midi" counts as twelve after "à ", not after "ce ". "Le
 * lundi" is a repetition unless a digit or "prochain" follows. Fractions are minutes added to the
 * named hour, so "9h moins le quart" is 8:45.
 */
export const fr: Vocabulary = {
  on: "au plus tard |(?:de )?la(?= semaine) |pour |le |du |avant |jusqu[’']au? |d[’']ici |dès |à partir d[eu] |au |ce |en ",
  days: "hier, aujourd[’']?hui, demain, après[- ]demain",
  weekdays: 'lundi, mardi, mercredi, jeudi, vendredi, samedi, dimanche',
  shortWeekdays: 'lun\\.?, mar\\.?, mer\\.?, jeu\\.?, ven\\.?, sam\\.?, dim\\.?',
  next: 'prochaine?',
  weekend: 'week-?end',
  months:
    'janvier|janv\\.?, février|févr?\\.?, mars, avril|avr\\.?, mai, juin, juillet|juil\\.?, août, septembre|sept\\.?, octobre|oct\\.?, novembre|nov\\.?, décembre|déc\\.?',
  units: 'minutes?|min|mn, heures?|h, jours?, semaines?, mois, ans?|années?',
  spans: "dans #, d[’']ici #",
  dayOfMonth: "le #, (?:jusqu[’']au|à partir du) #",
  hasPlainDays: true,
  halfHour: 'dans une demi-heure',
  numbers: 'une?, deux, trois, quatre, cinq, six, sept, huit, neuf, dix, onze, douze|(?<![^à] )midi',
  at: 'à (?=midi(?!\\p{L}))',
  // "Train de 8h12" has a time, but "Film de 1h30" a duration.
  maybeAt:
    'à |à partir de |vers |avant |(?:après|pour) (?=\\d\\d? ?h)|de (?=(?:[6-9]|[12]\\d) ?h ?\\d\\d|(?:1[3-9]|2[0-3]) ?h)|dès ',
  hour: ' ?(?:heures?|h)',
  isHourDuration: true,
  parts:
    "matin|au matin|du matin|dans la matinée, midi|à midi, après-midi|de l[’']après-midi|dans l[’']après-midi, soir|du soir|au soir|dans la soirée, nuit|dans la nuit",
  fractionsAfter: { ' et demie?': 30, ' et quart': 15, ' moins le quart': -15 },
  from: 'de ',
  to: ' à ',
  todayParts: 'ce matin, ce midi, cet après-midi, ce soir, cette nuit',
  between: 'entre # et ',
  every: 'chaque|tous les|toutes les',
  other: 'premiers?|derniers?|deuxième|premier',
  everyUnits: 'matins?|soirs?|week-?ends?|jours ouvrés|jours ouvrables',
  repeated:
    'quotidiennement|hebdomadairement|mensuellement|annuellement|les (?:lundis|mardis|mercredis|jeudis|vendredis|samedis|dimanches)|le (?:lundi|mardi|mercredi|jeudi|vendredi|samedi|dimanche)(?! (?:\\d|prochain))|une fois par (?:jour|semaine|mois|an)|en semaine|une? \\p{L}+ sur (?:deux|trois)',
};
