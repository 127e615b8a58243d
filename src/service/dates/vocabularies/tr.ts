/*
 * Supplies the Turkish words for dates, times and repetitions. Months have one form each, as the
 * endings that follow a date or time are in `after`.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * `after` covers the ending in "9'da" and also "9'a kadar", with or without the apostrophe. "On"
 * is ten, but also begins "on bir" and "on iki". "8 buçuk" is 8:30.
 */
export const tr: Vocabulary = {
  on: 'bu |ayın ',
  days: 'dün, bugün, yarın, öbür gün|ertesi gün',
  weekdays: 'pazartesi, salı, çarşamba, perşembe, cuma, cumartesi, pazar(?: günü)?',
  ambiguousWeekdays: 'pazar',
  next: 'gelecek|önümüzdeki|haftaya',
  weekend: 'hafta sonu',
  months: 'ocak, şubat, mart, nisan, mayıs, haziran, temmuz, ağustos, eylül, ekim, kasım, aralık',
  units: 'dakika|dk, saat, gün, hafta, ay, yıl|sene',
  spans: '# sonra, # içinde',
  halfHour: 'yarım saat sonra',
  numbers: 'bir, iki, üç, dört, beş, altı, yedi, sekiz, dokuz, on, on bir, on iki',
  at: 'saat ',
  after: "(?: günü)?[’']?[dt][ae](?: kadar)?|(?: günü?)?[’']?[ny]?[ae] kadar| günü",
  parts: 'sabahı?|sabahleyin|öö, öğlen|öğle, öğleden sonra|ös, akşamı?|akşamüstü, gece',
  fractionsAfter: { ' ?buçuk': 30 },
  todayParts: 'bu sabah, , bu öğleden sonra, bu akşam, bu gece',
  every: 'her',
  other: 'ilk|son',
  everyUnits: 'sabah|akşam|gece|iş günü|hafta içi|hafta sonu',
  repeated:
    'günlük|haftalık|aylık|hafta içi|(?:pazartesi|salı|çarşamba|perşembe|cuma|cumartesi|pazar)(?: gün)?leri|(?:salı|çarşamba|cuma|pazar)ları',
};
