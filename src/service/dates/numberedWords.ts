import { foldAccents } from './foldAccents';

/**
 * What people number or mark, in the languages of the application. Words that often stand before a real date are
 * missing, such as "mark", which is also a name.
 */
const NUMBERED = [
  'rate|rated|rating|scored?|marks|grade|(?<!(?:ward|grand) )round|room|rm|apt|apartment|flat|invoice|suite|unit|version|ubuntu|macos|ios|yr|part|pt(?! \\d\\d?[.:]\\d)|pages?|pgs?|(?<!\\d)pp?(?! \\d\\d?\\.\\d)|chapters?|step|level|(?<!\\p{L} )lesson(?! \\d\\d?\\.(?:00|15|30|45))|exercise|episode|(?<!study )section|questions?|module|phase|gallery|(?<=(?:league|cup|quiz|trophy|final|heats) )rd|pin|(?:door|gate) code|bug|issue|ratio|scale|sheet|(?:(?<!\\p{L} )|(?<=(?:pipe|hose|tube|brass|copper) ))fitting|article|paragraph|clause|appendix|figure|size|turns|at',
  '^(?:week|day|task|group|e-?mail|bag|box|parcel(?! \\d\\d?[-–])|stand|hall|ticket|draft)|period|box|carton|crate|q\\d|serves|riser|batch|oil|weight|din|po|sku|op|story|field|plot|gate|seats?|row|column|verse|volumes?|vol|ch|ex|ep|lvl|sec|series|season|slide|item|tab|terminal|platform|runway|rwy|gear|hole|vlan|pr|blood pressure|bp|gcs|vision|eyes|handicap|odds|bet|each way|fast|fasting|diet|hiit|tabata|intervals?|pomodoro|squats|reps|sets|(?:press|push|pull|sit)[- ]?ups|waltz|jig|reel|minuet|hornpipe|polka|tempo \\d+|practise|(?:song|piece|play|practi[cs]e) in|exposure|shutter(?: speed)?',
  'bewertung|note|zimmer|raum|wohnung|rechnung|teil|seiten?|kapitel|schritt|lektion|übung|aufgabe|stufe|folge|maßstab|verhältnis|übersetzung|blatt|punkt|abschnitt|paragra(?:f|ph)|absatz|artikel|ziffer|nr|whg|we|tüv|verfall|charge|ustva|stelle|balken|kantholz|kvh|splitt|kies|blutdruck|rr|(?:intervall)?fasten|tablette',
  'facture|chambre|salle|appartement|partie|chapitres?|étape|leçon|exercice|épisode|niveau|tension|(?<!(?:w/|with|the|my) )ta|mensualité|contrôle technique',
  'factura|piso|nota|puntuación|habitación|sala|aula|parte|página|capítulo|paso|lección|ejercicio|episodio|versión|nivel',
  'voto|camera|stanza|pagina|capitolo|passo|lezione|esercizio|versione|livello|quarto|etapa|lição|exercício|versão|parcela|cota|cuota|rata|pressão|tensión|pressione|itv|revisione|licenciamento',
  'cijfer|kamer|lokaal|deel|hoofdstuk|stap|oefening|aflevering|versie|apk',
  'betyg|karakter|sida|side|steg|avsnitt|afsnit|arvosana|huone|osa|sivu|luku',
  'fattura|fatura|factuur|faktura|fv|счет',
  'ocena|pokój|część|strona|rozdział|krok|lekcja|odcinek|wersja|hodnocení|část|strana|kapitola|verze|verzia',
  'értékelés|szoba|rész|oldal|fejezet|verzió|capitolul|partea|versiunea|puan|oda|bölüm|sayfa|sürüm',
  'оценка|комната|кабинет|часть|страница|глава|шаг|урок|серия|версия|оцінка|кімната|частина|сторінка|версія',
].join('|');

/**
 * Rejects a number right after a word for something that is numbered or marked, as in "Room 4/12" and "Rate 9/10". The
 * number belongs to that word, but not in "Invoice due 4/12".
 */
export const NOT_NUMBERED = `(?:(?!\\d)|(?<!(?<!\\p{L})(?:${foldAccents(NUMBERED)})\\.? |評価|评分|評分|完成|평점 ?))`;

/** Rejects a mark in a text that says to give one, as in "Rate the film 9/10". */
export const NOT_A_MARK = String.raw`(?<!(?<!\p{L})(?:rated|rating|scored|graded|noter|puntuar|valutare|avaliar|^(?:rate|score|grade) (?:the|my|his|her|our|your|this|that)) .*)(?!.* (?:bewerten|benoten|beoordelen)(?!\p{L}))`;

const repeat = (count: number, step: number) =>
  Array.from({ length: count }, (_, index) => `${index + 1}/${index + 1 + step}`);
/** Sizes for two ages or figures, as in "10/12". */
const DOUBLE_SIZE = [...repeat(14, 1), ...repeat(14, 2), '6/9', '9/12', '12/18'].join('|');
const CLOTHES =
  'ages?|aged|shoes|boots|trainers|socks|tights|jeans|trousers|pants|leggings|dress|skirt|shirts?|coat|jacket|pajamas|pyjamas|diapers|nappies|kit|rug|frames?|needles?|yarn|brush|spanner|wrench';
/** Parts of an inch, a pound or a tablet. */
const PART = '1/[234]|2/3|3/4|[1357]/8|(?:[3579]|1[135])/16';
const MATERIALS =
  'tablets?|pills?|doses?|tabletten?|pastillas?|comprim(?:ido|e)s?|pilules?|aspirin|ibuprofen|paracetamol|melatonin|prednisone|levothyroxine|bolts?|nuts?|screws?|wrench|spanner|socket|drill|bits?|pipe|hose|tubing|pex|pvc|plywood|ply|drywall|plasterboard|chain|hooks?|tank|propane|needles?|shelf|fold|zoom|seam|hem';

/**
 * Rejects sizes such as "Jeans 10/12", "Wrench 9/16", "Wire 12/2" and "Shoes 7 1/2". Other numbers after these words are
 * dates, as in "Return shoes 1/12".
 */
export const NOT_A_SIZE = [
  [`(?:${CLOTHES}) `, `(?:${DOUBLE_SIZE})`],
  [`(?:${MATERIALS}) `, `(?:${PART})`],
  ['(?:wire|romex|cable) ', '1[0-4]/[234]'],
  // Days, weeks and months that a medicine is taken, as in "Prednisolone 30mg 5/7".
  [String.raw`(?:\d ?(?:mg|mcg|ml)|tds|qds|bd|od) `, String.raw`\d\d?/(?:7|12|52)`],
  [String.raw`(?<!(?:at|@) ?)(?<![\d:.])\d\d? `, `(?:${PART})`],
]
  .map(([word, size]) => String.raw`(?!(?<=(?<!\p{L})${word})${size}(?!\d))`)
  .join('');

/** The same for a range. Only there, these words belong to the number, as in "Sprint 3 bis 15.1.". */
export const NOT_NUMBERED_RANGE = `${NOT_NUMBERED}(?:(?!\\d)|(?<!(?<!\\p{L})(?:sprint|tisch|platz|halle|gruppe|klasse|station|kasse|linie|bus|haus) ))`;
