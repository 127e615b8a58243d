/*
 * Spanish wording for days, times and spans, as regular expression pieces in ordered slots. The
 * main difficulty is "mañana", both tomorrow and morning, which the days and the parts of the day
 * divide between them by the words around it.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "La mañana" is no tomorrow, but "escuela mañana" is, because "la" must be a whole word there,
 * and so is "3 y media mañana", where "media" belongs to the time. The empty slots in parts and
 * todayParts keep "noche" in fifth place. Fractions follow their hour here, so their keys begin
 * with a space: "3 menos cuarto" is 2:45. "Día 5 de mayo" is no bare day of the month, as "de"
 * follows the number.
 */
export const es: Vocabulary = {
  on: 'a más tardar |(?:de )?la(?= (?:próxima )?semana) |para |el |del |al |este |antes del? |hasta |desde |a partir del? |día (?!antes)|en ',
  days: 'ayer, hoy, (?<!(?<!\\p{L})(?:la|esta|de|(?<!y )media|turno) )mañana(?!,\\s*tarde| y (?:tarde|noche)), pasado mañana',
  weekdays: 'lunes, martes, miércoles, jueves, viernes, sábado, domingo',
  shortWeekdays: 'lun\\.?, mar\\.?, mié\\.?, jue\\.?, vie\\.?, sáb\\.?, dom\\.?',
  next: 'próxim[oa]|que viene|siguiente',
  weekend: 'fin de semana|finde',
  months:
    'enero|ene\\.?, febrero|feb\\.?, marzo, abril|abr\\.?, mayo, junio|jun\\.?, julio|jul\\.?, agosto, sep?tiembre|sept?\\.?, octubre|oct\\.?, noviembre|nov\\.?, diciembre|dic\\.?',
  units: 'minutos?|min\\.?, horas?, días?, semanas?, mes(?:es)?, años?',
  spans: 'en #, dentro de #',
  dayOfMonth: 'día #(?! de), (?:antes|a partir) del #, el #',
  hasPlainDays: true,
  halfHour: '(?:en|dentro de) media hora',
  numbers: 'una?, dos, tres, cuatro, cinco, seis, siete, ocho, nueve, diez, once, doce|(?<![^al] )mediodía',
  at: 'al? (?=mediodía)|para las (?=\\d)|de las (?=\\d\\d?:\\d\\d)|a las? |hasta las |desde las |sobre las |hacia las |a partir de las? |después de las? |antes de las? ',
  hour: ' ?(?:h(?:rs?|oras)?\\.?)',
  isHourDuration: true,
  isTwelveHour: true,
  parts:
    '(?:por|de|en) la mañana|de la madrugada, al mediodía|a mediodía|del mediodía, (?:por|de|en) la tarde|tarde, , (?:por|de|en) la noche|noche',
  fractionsAfter: { ' y media': 30, ' y cuarto': 15, ' menos cuarto': -15 },
  from: 'de |desde las |de las ',
  to: ' a | a las | hasta las ',
  todayParts: 'esta mañana, , esta tarde, , esta noche',
  between: 'entre las # y las , entre # y ',
  every: 'cada|todos los|todas las',
  other: 'primer|último|segundo',
  everyUnits: 'mañanas?|tardes?|noches?|fin(?:es)? de semana|días? laborables?',
  repeated:
    'diariamente|semanalmente|mensualmente|anualmente|a diario|los (?:lunes|martes|miércoles|jueves|viernes|sábados|domingos)|entre semana',
};
