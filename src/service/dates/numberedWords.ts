import { foldAccents } from './foldAccents';

/**
 * What people number or mark, in the languages of the application. Words that often stand before a real date are
 * missing, such as "mark", which is also a name.
 */
const NUMBERED = [
  'rate|rated|rating|scored?|marks|grade|room|apt|apartment|flat|invoice|suite|unit|version|part|pages?|chapters?|step|level|lesson|exercise|episode|section|question|phase|bug|issue|ratio|scale|sheet|fitting|article|paragraph|clause|appendix|figure|group|size|turns|at',
  'bewertung|note|zimmer|raum|wohnung|rechnung|teil|seiten?|kapitel|schritt|lektion|übung|aufgabe|stufe|folge|maßstab|verhältnis|übersetzung|blatt|punkt|abschnitt|paragra(?:f|ph)|absatz|artikel|ziffer',
  'facture|chambre|salle|appartement|partie|chapitres?|étape|leçon|exercice|épisode|niveau',
  'factura|piso|nota|puntuación|habitación|sala|aula|parte|página|capítulo|paso|lección|ejercicio|episodio|versión|nivel',
  'voto|camera|stanza|pagina|capitolo|passo|lezione|esercizio|versione|livello|quarto|etapa|lição|exercício|versão',
  'cijfer|kamer|lokaal|deel|hoofdstuk|stap|oefening|aflevering|versie',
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
export const NOT_A_MARK = String.raw`(?<!(?<!\p{L})(?:rat(?:e|ed|ing)|scored?|graded?|noter|puntuar|valutare|avaliar) .*)(?!.* (?:bewerten|benoten|beoordelen)(?!\p{L}))`;
