import { memoize } from 'es-toolkit';
import { phrasePattern } from './PhraseRule';
import { anyOf } from './phraseLists';
import { VOCABULARIES } from './vocabularies/VOCABULARIES';

/** What is named after a day, in the languages where that is common, with the words before the day. */
const PLACES = {
  de: '(?:stra(?:ss|ß)e|platz|allee|brücke) de[rs]',
  fr: '(?:rue|place|pont|avenue|av\\.?|boulevard|bd\\.?|quai|square)(?: du)?',
  es: '(?:calle|plaza|avenida|av\\.?|paseo|puente|hospital|estadio|parque|colegio)(?: del?)?',
  it: '(?:via|viale|piazza|corso|ponte|largo)(?: del)?',
  pt: '(?:rua|praça|avenida|av\\.?|ponte|largo|escola|hospital)(?: d[eo])?',
  ro: '(?:strada|str\\.?|bulevardul|bd\\.?|piața)',
  cs: '(?:ulic[ei]|ul\\.?|náměstí|nám\\.?|třída)',
  uk: '(?:вулиц[яію]|вул\\.?|площа)',
  id: '(?:jalan|jl\\.?)',
  vi: 'đường',
  ar: 'شارع',
  he: 'רחוב',
  ru: '(?:улиц[аеуы]|ул\\.?|площад[ьи]|парк)',
  pl: '(?:ulic[aiy]|ul\\.?|plac|pl\\.?|alej[aie]|al\\.?|rondo|park)',
} as const;

const getPattern = memoize(() => {
  const names = Object.entries(PLACES).map(
    ([language, place]) =>
      String.raw`${anyOf(place)} \d\d?(?:\.|er|[º°])? (?:de )?${anyOf(VOCABULARIES[language]?.months)}`,
  );
  return phrasePattern(String.raw`(?<!\p{L})(?:${names.join('|')})(?: (?:1[89]|20)\d\d)?(?!\p{L})`, 'giu');
});

/**
 * Replaces names such as "Straße des 17. Juni", "place du 8 mai" and "Hospital 12 de Octubre" in a text without accents.
 * A real date can follow them, and must not be read together with the name. The text keeps its length.
 */
export function hidePlaces(text: string): string {
  // As in "Buscar Leo na escola 14 de janeiro".
  const isOrdinaryWord = (name: string) => /^(?:escola|colegio|hospital|estadio|parque) /.test(name);
  return text.replace(getPattern(), (name) => (isOrdinaryWord(name) ? name : '*'.repeat(name.length)));
}
