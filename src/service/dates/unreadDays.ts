import { NOT_NUMBERED } from './numberedWords';

/** Holidays and counted weekdays, as in "New Year's Eve party 8pm" and "1st Monday 7pm". */
const HOLIDAY =
  /(?<!\p{L})(?:(?:good|ash|easter|palm|maundy|shrove|whit|bank holiday|(?<!\d)[1-5](?:st|nd|rd|th)|first|second|third|last) (?:(?:mon|tues|wednes|thurs|fri|satur|sun)day|mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun)|(?:boxing|may|st\.? david['’]?s|st\.? george['’]?s) day|nye|hogmanay|(?:christmas|xmas) (?:eve|day|lunch|dinner|party|drinks)|new year(?:['’]?s)?|easter|halloween|valentine['’]?s|(?:mother|father)['’]?s day|(?:labou?r|memorial|veterans|independence|pancake) day|st\.? patrick['’]?s|(?:bonfire|burns) night|bank holiday|thanksgiving|super bowl|diwali|eid|passover|hanukkah|(?:heilig ?|sankt ?|weihnachts)abend|silvestr|szilveszter|silvester|oudejaarsavond|oudjaarsavond|kerstavond|pakjesavond|(?:nyars|jul|midsommar)afton|(?:nytars|nyttars|jule)aften|sylwester|wigilia|новый год|новий рік|neujahr|kar(?:freitag|samstag)|(?:oster|pfingst|rosen|palm)(?:mon|sonn)tag|christi himmelfahrt|fronleichnam|reveillon|(?:a|de|pour) noel|paques|pentecote|nochebuena|nochevieja|navidad|pascua|viernes santo|natale|capodanno|pasqua)(?!\p{L})/iu;

/**
 * Abbreviations apart from their time, as in "Theatre Sat matinee 3pm", and dates after a word that can be numbered, as in
 * "Wohnung 4.1. um 12", or without a last dot, as in "Doctor 15.1 9:30". "Mon" and "Sun" are also other words.
 */
const UNCLEAR_DAY =
  /(?<!\p{L})(?:[Tt]ues?|[Ww]eds?|[Tt]hu(?:rs?)?|[Ff]ri|Sat|(?:[Mm]on|[Ss]un) (?:1[3-9]|2\d|3[01])|tomo|(?:Mo|Di|Mi|Do|Fr|Sa|So)[/+](?:Mo|Di|Mi|Do|Fr|Sa|So))(?!\p{L})|(?<![\d.])\d\d?\.\d\d?\.(?!\d)|(?<![\d.])(?:1[3-9]|2\d|3[01])\.(?:0?[1-9]|1[0-2])(?= (?:(?:at|um) )?\d)|(?<!\p{L})(?:[Aa]m|[Bb]is|[Aa]b) \d\d?\.(?= \p{L})|^(?:1[3-9]|2\d|3[01])\.(?:0?[1-9]|1[0-2]) /u;

/** As in "Gig at the Fleece 9th load in 5pm", but not in "11th floor meeting 3pm" and "Meet at 7th and Main 3pm". */
const ORDINAL =
  /(?<!(?:['’]s|(?<!\p{L})the|^) )(?<![\p{L}\p{N}])(?:(?:[7-9]|[12]\d|30)th|(?:2[123]|31)(?:st|nd|rd))(?! (?:floor|form|grade|graders?|street|st|ave(?:nue)?|(?:and|&) \p{L}+|birthday|bday|party|century|anniversary|edition|hole)(?!\p{L}))(?!\p{L})/iu;

/** As in "Konzert 20 Uhr Hamburg 5.3", but not in "Treffen 15 Uhr Raum 4.2". */
const LAST_DATE = new RegExp(
  String.raw`(?<=\d(?::\d\d| ?uhr| ?h) .* )${NOT_NUMBERED}(?:0?[1-9]|[12]\d|3[01])\.(?:0?[1-9]|1[0-2])(?= *$)`,
  'iu',
);

/** As in "Friday's quiz 7pm" and "Dentist in March 3pm". */
const NAMED_DAY =
  /(?<!\p{L})(?:(?<!tgi )(?:tomorrow|(?:mon|tues|wednes|thurs|fri|satur|sun)day)['’]s|(?:in|early|mid|late|(?:end|start|beginning) of) (?:jan(?:uary)?|feb(?:ruary)?|march|april|may|june|july|aug(?:ust)?|sept?(?:ember)?|oct(?:ober)?|nov(?:ember)?|dec(?:ember)?))(?!\p{L})/iu;

/** As in "Yoga tues/thurs 7pm" and "Walk the dog daily 7am". */
const SEVERAL_DAYS =
  /(?<!\p{L})(?:daily|m-f|m[ /]?w[ /]?f|m\/w|w\/f|tu?[ /]?th|(?:mon|tues?|wed(?:nes|s)?|thu(?:rs?)?|fri|sat(?:ur)?|sun)(?:day)?[/+](?:mon|tue|wed|thu|fri|sat|sun)\p{L}*)(?!\p{L})/iu;

const FOREIGN_HOLIDAY =
  /(?<!\p{L})(?:ostern|pfingsten|weihnachten|muttertag|vatertag|heilige drei konige|nouvel an|fete des (?:meres|peres)|reyes magos|ano nuevo|ano novo|natal|carnaval|epifania|befana|ferragosto|oudjaar|oud en nieuw|nieuwjaar(?:sdag)?|koningsdag|sinterklaas|wielkanoc|velikonoce|vanoce|nyarsdagen|paskdagen)(?!\p{L})/iu;

/** Whether a text, without accents, names a day that can't be read. */
export function namesUnreadDay(text: string): boolean {
  return [HOLIDAY, FOREIGN_HOLIDAY, NAMED_DAY, SEVERAL_DAYS, UNCLEAR_DAY, LAST_DATE, ORDINAL].some((days) =>
    days.test(text),
  );
}
