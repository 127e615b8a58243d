import { hasExactTime } from './clockPhrases';
import { MOVE, type PhraseInText, wordPattern } from './wordsAround';

/** As in "Hotel 12.-15.2. buchen" and "Pedir vacaciones 1-15 agosto", where the last day would be lost. */
const BOOK = wordPattern(
  'beantragen?|buchen?|reservieren?|planen?|eintragen|einreichen|abrechnen|nachtragen|melden|reserver|poser|demander|reservar|pedir|solicitar|prenotare|chiedere|marcar|boeken|aanvragen|reserveren|zarezerwowac|boka|bestille|забронировать',
);
/** As in "Flug 12.2. buchen", but not in "Tickets bis 12.2. buchen". */
const BOOK_AFTER = / (?:buchen|reservieren|beantragen)(?!\p{L})/iuy;
/** As in "Dienst vom 3.1. gegen 5.1. tauschen". */
const SWAP = wordPattern(
  'tauschen?|getauscht|echanger|cambiar|cambio|scambiare|trocar|ruilen|zamienic|byta|bytte|vymenit|поменяться',
);
const FOR_OTHER_DAY =
  /(?<!\p{L})(?:gegen|contre|por|pelo|con|tegen|za|mot|mod|на) (?:(?:den|le|el|il|dia|o) )?\d/iu;
/** As in "Riunione spostata al 12 gennaio" and "Overleg van 14 naar 15 uur verzetten". */
const TO_NUMBER =
  /(?<!\p{L})(?:al |all['’]|alle |naar |para |au |till |til |na |на )(?:(?:o|as|le|den|de) )?(?:dia )?\d/iu;
const CHANGE = wordPattern('changer|cambiar|cambiare|wijzigen|zmienic|andra|endre|zmenit');
const TIME = /(?:a|de|alle|dalle|as|das|om|van|naar|o|na|od|kl|klo|v|в|на|с)\.? /iy;
/** As in "Kündigung zum 31.3. einreichen", which is due earlier. */
const CONTRACT = /kundig|vertrag/iu;
/** As in "Um 10 kürzen" and "Zwiększyć o 3", which is an amount. */
const CHANGE_AMOUNT = wordPattern(
  'kurzen|kurzer|senken|erhohen|reduzieren|anheben|steigern|verlangern|langer|verkurzen|verringern|aufstocken|vergrossern|erweitern|verkleinern|versetzen|zwiekszyc|podniesc|obnizyc|zmniejszyc|zvysit|snizit|prodlouzit|skratit|znizit|увеличить|уменьшить|повысить|снизить',
);
/** As in "Ergebnis 12:10 melden". */
const SCORE_BEFORE =
  /(?<!\p{L})(?:ergebnis|endstand|spielstand|resultat|resultado|risultato|wynik|uitslag|счет) $/iu;
/** As in "Gutschein bis 12/27", which is a month. */
const EXPIRY = wordPattern(
  'garantie|gutschein|gultig|haltbar|ablauf|garanzia|valable|valido|valida|caduca|scade|geldig',
);
const MONTH_OF_YEAR = /(?:bis )?(?:0?[1-9]|1[0-2])\/(?:2[4-9]|3\d)(?!\d)/iy;
/** As in "Öffnungszeiten 9-18 Uhr ändern". */
const HOURS_BEFORE =
  /(?<!\p{L})(?:(?:offnungs|sprech|geschafts|arbeits|kern)zeit(?:en)?|horaires?|horarios?|orari[oi]?|openingstijden|apningstider|abningstider|oppettider) $/iu;
/** Days with a name of their own, such as "Verkaufsoffener Sonntag", "Tłusty czwartek" and "Vendredi saint". */
const NAMED_BEFORE =
  /(?<!\p{L})(?:verkaufsoffener?n?|langer|goede|witte|zwarte|czarny|tlusty|wielki|lany|cerny|zeleny|velky|черн(?:ая|ую)|чистый|страстная) $/iu;
const NAMED_AFTER =
  / (?:saint|noir|santo|santa|grasso|nero|negro|preta|gorda|di pasqua|de carnaval|de cinzas)(?!\p{L})/iuy;

/** Whether words that could be a date are what a title in another language than English is about. */
export function isPartOfForeignTitle(phrase: PhraseInText, isRange: boolean): boolean {
  const { text, before, day, clock, startsWith, isFollowedBy } = phrase;
  if (isRange && day?.kind && BOOK.test(text)) return true;
  if (MOVE.test(text) && TO_NUMBER.test(text)) return true;
  if (day?.kind === 'date') {
    if (startsWith(/(?:fur )?(?:den )?\d/iy) && isFollowedBy(BOOK_AFTER)) return true;
    if (SWAP.test(text) && FOR_OTHER_DAY.test(text)) return true;
    if (startsWith(MONTH_OF_YEAR) && EXPIRY.test(text)) return true;
    // As in "Nota do dia 12/11".
    if (startsWith(/dia /iy) && /(?<!\p{L})do $/iu.test(before)) return true;
    if (startsWith(/zum /iy) && CONTRACT.test(text)) return true;
  }
  if (day?.kind === 'weekday' && !hasExactTime(clock))
    return NAMED_BEFORE.test(before) || isFollowedBy(NAMED_AFTER);
  if (day) return false;
  if (startsWith(TIME) && (MOVE.test(text) || (clock?.isInterval && CHANGE.test(text)))) return true;
  if (startsWith(/(?:um|o|на) \d\d?(?!\d|[:.]\d)/iy) && CHANGE_AMOUNT.test(text)) return true;
  return SCORE_BEFORE.test(before) || (Boolean(clock?.isInterval) && HOURS_BEFORE.test(before));
}
