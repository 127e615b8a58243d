/*
 * Supplies the Polish words for dates, times and repetitions. As nouns and ordinals change with
 * their case, many entries are a stem with several endings, for example "maj" and "maja" or
 * "środa" and "środę".
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * Endings tell weekdays from hours: "czwartek" is Thursday but "czwartej" is four, and "piątek" is
 * Friday but "piątej" is five. Shortening either to its stem would mix them up. "Do 10:30" passes
 * as a time because it has minutes. "Południe" counts as twelve after "w ". "Wpół do 9" is 8:30,
 * "kwadrans po 8" is 8:15 and "za kwadrans 9" is 8:45.
 */
export const pl: Vocabulary = {
  on: 'we? |do |dnia |od |ten |tę |tą |najbliższ(?:y|ą) |na ',
  days: 'wczoraj, dziś|dzisiaj, jutro|jutra, pojutrze',
  weekdays:
    'poniedział(?:ek|ku), wtor(?:ek|ku), środ[aęy], czwart(?:ek|ku), piąt(?:ek|ku), sobot[aęy], niedziel[aęi]',
  shortWeekdays: 'pon\\.?, wt\\.?, śr\\.?, czw\\.?, pt\\.?, sob\\.?, ndz?\\.?',
  next: 'następn(?:y|ą|a|ego|ym)|przyszł(?:y|ą|a|ego|ym)',
  weekend: 'weekend',
  months:
    'stycz(?:eń|nia)|sty\\.?, lut(?:y|ego)|lut\\.?, mar(?:zec|ca)|mar\\.?, kwie(?:cień|tnia)|kwi\\.?, maja?, czerw(?:iec|ca)|cze\\.?, lip(?:iec|ca)|lip\\.?, sierp(?:ień|nia)|sie\\.?, wrze(?:sień|śnia)|wrz\\.?, październik[a]?|paź\\.?, listopada?|lis\\.?, grud(?:zień|nia)|gru\\.?',
  units:
    'minut[ęy]?|min, godzin[ęy]?|godz, dzień|dni|dnia, tydzień|tygodni[eua]?, miesiąc[eau]?|miesięcy, rok|roku|lata?|lat',
  spans: 'za #, za @',
  halfHour: 'za pół godziny',
  numbers:
    'jed(?:en|ną)|pierwsz(?:ej|ą), dwa|dwie|drug(?:iej|ą), trzy|trzeci(?:ej|ą), cztery|czwart(?:ej|ą), pięć|piąt(?:ej|ą), sześć|szóst(?:ej|ą), siedem|siódm(?:ej|ą), osiem|ósm(?:ej|ą), dziewięć|dziewiąt(?:ej|ą), dziesięć|dziesiąt(?:ej|ą), jedenast(?:ej|ą), dwunast(?:ej|ą)|(?<![^w] )południe',
  at: 'w (?=południe)|o godz(?:inie|\\.)? |godz(?:ina|\\.)? ',
  // "Czynsz do 10" means the day.
  maybeAt: 'o |(?:do|na) (?=\\d\\d?[:.]\\d\\d)|od ',
  parts: 'rano|z rana|przed południem, w południe, po południu|popołudniu, wieczorem|wieczór, w nocy|nocą',
  hasPartsFirst: true,
  fractionsBefore: { 'wpół do ': -30, 'kwadrans po ': 15, 'za kwadrans ': -15 },
  from: 'od ',
  to: ' do ',
  between: 'między # a ',
  every: 'każd(?:y|ą|e|ego)|co',
  other: 'drug(?:i|ą|ie)|pierwsz(?:y|ą)|ostatni(?:ą)?',
  everyUnits: 'dzień roboczy|rano|ranek|wieczór|weekend|rok',
  repeated:
    'codziennie|cotygodniowo|comiesięcznie|corocznie|w dni robocze|we? (?:poniedziałki|wtorki|środy|czwartki|piątki|soboty)',
};
