/*
 * Supplies the Portuguese words for dates, times, spans and repetitions. `parts` and `todayParts`
 * have the same five places, and both leave the fourth blank, since "noite" covers evening and
 * night.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "Segunda" alone is Monday or "second", so the weekdays without "feira" are listed as ambiguous.
 * "Ter" needs a dot, or a date or time after it: "ter 12/5" and "ter às 9" pass, "ter 12 anos"
 * does not. "Das 9h30" and "das 14h" pass as times, while "das 9h" does not. "Meio-dia" counts as
 * twelve after "ao ". "8 e meia" is 8:30, as the minutes are added to the hour.
 */
export const pt: Vocabulary = {
  on: 'no máximo |da(?= (?:próxima )?semana) |para |até |antes d[ao] |a partir de |n[ao] |n?est[ae] |dia |em |[ao] ',
  days: 'ontem, hoje, amanhã, depois de amanhã',
  weekdays:
    'segunda-feira|segunda feira|2ª feira, terça-feira|terça feira|3ª feira, quarta-feira|quarta feira|4ª feira, quinta-feira|quinta feira|5ª feira, sexta-feira|sexta feira|6ª feira, sábado, domingo',
  ambiguousWeekdays: 'segunda, terça, quarta, quinta, sexta',
  hasWeekdaysLast: true,
  // "Ter" is also a verb.
  shortWeekdays:
    'seg\\.?, ter(?:\\.|(?= (?:\\d\\d?[/:h]|[àd]a?s \\d))), qua\\.?, qui\\.?, sex\\.?, sáb\\.?, dom\\.?',
  next: 'próxim[oa]|que vem|seguinte',
  weekend: 'fim de semana|fds',
  months:
    'janeiro|jan\\.?, fevereiro|fev\\.?, março, abril|abr\\.?, maio, junho|jun\\.?, julho|jul\\.?, agosto, setembro|set\\.?, outubro, novembro|nov\\.?, dezembro|dez\\.?',
  units: 'minutos?|min\\.?, horas?, dias?, semanas?, m[eê]s(?:es)?, anos?',
  spans: 'em #, daqui a #, dentro de #',
  dayOfMonth: 'dia #',
  hasPlainDays: true,
  halfHour: '(?:em|daqui a|dentro de) meia hora',
  numbers:
    'uma?, duas|dois, três, quatro, cinco, seis, sete, oito, nove, dez, onze, doze|(?<![^o] )meio[- ]dia',
  at: 'ao (?=meio[- ]dia)|para as (?=\\d)|das (?=\\d\\d?(?:h|:)\\d\\d|(?:1[3-9]|2[0-3])h)|às |as(?= \\d\\d?(?:h|:)) |até às |a partir das ',
  maybeAt: 'à ',
  hour: ' ?(?:h(?:rs?|oras?)?\\.?)',
  isHourDuration: true,
  isTwelveHour: true,
  parts:
    '(?:de|da|pela) manhã|de madrugada|da madrugada|manhã, ao meio-dia|meio-dia|meio dia, (?:à|da|de) tarde|tarde, , (?:à|da|de) noite|noite',
  fractionsAfter: { ' e meia': 30, ' e quinze': 15 },
  from: 'das |de ',
  to: ' às | a ',
  todayParts: 'esta manhã, , esta tarde, , esta noite|logo à noite',
  between: 'entre as # e as ',
  every: 'cada|tod[ao]s? [ao]s?|tod[ao]s?',
  other: 'primeir[ao]|últim[ao]|segund[ao]',
  everyUnits: 'manhãs?|tardes?|noites?|fi(?:m|ns) de semana|dias? úte?is?|dia útil',
  repeated:
    'de \\d+ em \\d+ \\p{L}+|diariamente|semanalmente|mensalmente|anualmente|às (?:segundas|terças|quartas|quintas|sextas)(?:-feiras)?|aos (?:sábados|domingos)',
};
