/** The weight of a term that only begins with a searched one, before its length counts. */
const PREFIX_WEIGHT = 0.375;
/** How much each further letter of such a term costs. */
const PREFIX_LENGTH_PENALTY = 0.3;
/** How soon a term that is repeated in a text stops adding to its score. */
const SATURATION = 1.2;
/** How much a long text lowers the score of each of its terms, from 0 to 1. */
const LENGTH_INFLUENCE = 0.7;
/** What any text with the term scores, however long it is. */
const LEAST_SCORE = 0.5;

/** Where a term occurs. */
interface Occurrences {
  /** The numbers of the texts, including removed ones. */
  readonly texts: number[];
  /** How often each of these texts contains the term. */
  readonly frequencies: number[];
  /** The number of texts that have not been removed. */
  textCount: number;
}

export interface TermMatch<Text> {
  readonly text: Text;
  readonly score: number;
  /** The text's terms that matched. */
  readonly terms: readonly string[];
}

/** What a search has found so far, by text number. */
interface Findings {
  readonly scores: Float64Array;
  /** How many of the queried terms each text has matched. */
  readonly matchCounts: Uint32Array;
  /** Texts in which the same single term matched share its list. */
  readonly terms: (readonly string[] | undefined)[];
}

/** Finds texts by their terms. */
export class TermIndex<Text extends object> {
  private readonly _occurrences = new Map<string, Occurrences>();
  private readonly _numbers = new Map<Text, number>();
  /** By number. Removed texts leave a gap. */
  private readonly _texts: (Text | undefined)[] = [];
  /** By number, how many different terms each text has. */
  private readonly _termCounts: number[] = [];
  private _totalTermCount = 0;

  /** Terms may repeat. */
  add(text: Text, terms: readonly string[]): void {
    const number = this._texts.push(text) - 1;
    this._numbers.set(text, number);
    let termCount = 0;
    for (const term of terms) {
      let occurrences = this._occurrences.get(term);
      if (!occurrences) {
        occurrences = { texts: [], frequencies: [], textCount: 0 };
        this._occurrences.set(term, occurrences);
      }
      const { texts, frequencies } = occurrences;
      const last = texts.length - 1;
      if (texts[last] === number) {
        frequencies[last] = (frequencies[last] ?? 0) + 1;
        continue;
      }
      texts.push(number);
      frequencies.push(1);
      occurrences.textCount++;
      termCount++;
    }
    this._termCounts.push(termCount);
    this._totalTermCount += termCount;
  }

  /** Takes the terms with which the text was added. */
  remove(text: Text, terms: readonly string[]): void {
    const number = this._numbers.get(text);
    if (number === undefined) return;
    this._numbers.delete(text);
    this._texts[number] = undefined;
    this._totalTermCount -= this._termCounts[number] ?? 0;
    for (const term of new Set(terms)) {
      const occurrences = this._occurrences.get(term);
      if (occurrences) occurrences.textCount--;
    }
  }

  /** Returns the texts that have, for each of the queried terms, a term that begins with it. */
  search(queryTerms: readonly string[]): TermMatch<Text>[] {
    const size = this._texts.length;
    const findings: Findings = {
      scores: new Float64Array(size),
      matchCounts: new Uint32Array(size),
      terms: new Array(size),
    };
    for (const [index, queryTerm] of queryTerms.entries()) {
      for (const [term, occurrences] of this._occurrences) {
        if (!term.startsWith(queryTerm)) continue;
        const weight = getPrefixWeight(queryTerm, term) * this._getRarity(occurrences);
        this._addOccurrences(findings, index, [term], weight, occurrences);
      }
    }
    const matches: TermMatch<Text>[] = [];
    for (let number = 0; number < size; number++) {
      const text = this._texts[number];
      const terms = findings.terms[number];
      if (!text || !terms || findings.matchCounts[number] !== queryTerms.length) continue;
      matches.push({ text, score: findings.scores[number] ?? 0, terms });
    }
    return matches;
  }

  private _getRarity({ textCount }: Occurrences): number {
    return Math.log(1 + (this._numbers.size - textCount + 0.5) / (textCount + 0.5));
  }

  /** Adds a matching term to the texts that have matched all earlier terms of the query. */
  private _addOccurrences(
    { scores, matchCounts, terms }: Findings,
    earlierTermCount: number,
    term: readonly [string],
    weight: number,
    { texts, frequencies }: Occurrences,
  ): void {
    const averageTermCount = this._totalTermCount / this._numbers.size;
    // An iterator would make this loop several times slower.
    for (let index = 0; index < texts.length; index++) {
      const number = texts[index] ?? 0;
      if ((matchCounts[number] ?? 0) < earlierTermCount) continue;
      matchCounts[number] = earlierTermCount + 1;
      const frequency = frequencies[index] ?? 0;
      const length = (this._termCounts[number] ?? 0) / averageTermCount;
      const saturation = SATURATION * (1 - LENGTH_INFLUENCE + LENGTH_INFLUENCE * length);
      const relevance = LEAST_SCORE + (frequency * (SATURATION + 1)) / (frequency + saturation);
      scores[number] = (scores[number] ?? 0) + weight * relevance;
      const known = terms[number];
      if (!known) terms[number] = term;
      else if (!known.includes(term[0])) terms[number] = [...known, term[0]];
    }
  }
}

function getPrefixWeight(queryTerm: string, term: string): number {
  const distance = term.length - queryTerm.length;
  if (distance === 0) return 1;
  return (PREFIX_WEIGHT * term.length) / (term.length + PREFIX_LENGTH_PENALTY * distance);
}
