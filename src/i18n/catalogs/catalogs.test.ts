import { gzipSync } from 'node:zlib';
import { isEqual } from 'es-toolkit';
import { IntlMessageFormat } from 'intl-messageformat';
import { expect, test } from 'vitest';
import { SUPPORTED_LANGUAGE_CODES } from '../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { languageImports } from '../locale/languageImports';
import { enLocale } from './enLocale';
import fixedTexts from './fixedTexts.json';
import { noTranslate } from './noTranslate';
import { UNTRANSLATED_IDS } from './UNTRANSLATED_IDS';

type Elements = ReturnType<IntlMessageFormat['getAst']>;

/** The parser's element type for plain text. */
const LITERAL_ELEMENT_TYPE = 0;

/** The parser's element types for "select" and "plural", which choose between texts by a placeholder's value. */
const CHOICE_ELEMENT_TYPES = [5, 6];

interface Slots {
  /**
   * Placeholders as "name:type", so that a number placeholder does not match a plain one of the same name.
   */
  values: Set<string>;
  tags: Set<string>;
}

function findSlots(elements: Elements, slots: Slots = { values: new Set(), tags: new Set() }): Slots {
  for (const element of elements) {
    if ('children' in element) {
      slots.tags.add(element.value);
      findSlots(element.children, slots);
    } else if ('value' in element && element.type !== LITERAL_ELEMENT_TYPE) {
      slots.values.add(`${element.value}:${element.type}`);
    }
    if ('options' in element) {
      for (const { value } of Object.values(element.options)) findSlots(value, slots);
    }
  }
  return slots;
}

function parse(text: string, locale: string): Slots {
  return findSlots(new IntlMessageFormat(text, locale).getAst());
}

const english: Readonly<Record<string, string>> = { ...noTranslate, ...enLocale };

// Placeholders that a translation may use although English does not. The Arabic texts for the other intervals
// include the time too.
const ADDED_VALUES = ['ar CardRecurrenceText.daily.plural time:1'];

/** Grammar may need several forms for a value that English only inserts, such as "3 zile" and "20 de zile". */
function isChoiceByKnownValue(value: string, expected: Slots): boolean {
  const [name, type] = value.split(':');
  return (
    CHOICE_ELEMENT_TYPES.includes(Number(type)) &&
    [1, 2].some((plain) => expected.values.has(`${name}:${plain}`))
  );
}

function findProblem(locale: string, id: string, text: string): string | undefined {
  const original = english[id];
  if (original === undefined) return 'the ID does not exist in English';
  if (/(^|[^'])'[{<]/.test(text)) return 'an apostrophe escapes the placeholder or tag after it';
  try {
    const expected = parse(original, 'en');
    const found = parse(text, locale);
    const unknown = [...found.values].filter(
      (value) =>
        !expected.values.has(value) &&
        !isChoiceByKnownValue(value, expected) &&
        !ADDED_VALUES.includes(`${locale} ${id} ${value}`),
    );
    if (unknown.length > 0) return `unknown placeholders: ${unknown}`;
    if (!isEqual(found.tags, expected.tags)) return `expected the tags ${[...expected.tags]}`;
  } catch (error) {
    return String(error);
  }
  return undefined;
}

async function loadTexts(locale: string): Promise<Readonly<Record<string, string>>> {
  return locale === 'en' ? english : (await languageImports(locale)).importedMessages;
}

test.each(SUPPORTED_LANGUAGE_CODES)(
  '%s: every translation parses and has the placeholders and tags of the English text',
  async (locale) => {
    const texts = Object.entries(await loadTexts(locale));
    const problems = texts.flatMap(([id, text]) => {
      const problem = findProblem(locale, id, text);
      return problem ? [`${id}: ${problem}`] : [];
    });
    expect(problems).toEqual([]);
    expect(texts).not.toEqual([]);
  },
);

test('the check detects invalid translations', () => {
  const problems = [
    ['_.buttons.moreWithCount', '{number} more'],
    ['_.buttons.moreWithCount', "'{count}' more"],
    ['_.buttons.moreWithCount', '{count more'],
    ['_.buttons.moreWithCount', '{number, plural, other {# more}}'],
    ['_.calendar.recurrence.daily.plural', 'Every {interval} days'],
    ['_.boardAutomations.trigger.placeholder', 'When a task {btn}'],
    ['_.buttons.moreWithCounts', 'more'],
  ].map(([id = '', text = '']) => findProblem('de', id, text));
  expect(problems).not.toContain(undefined);
});

const TRANSLATED_CODES = SUPPORTED_LANGUAGE_CODES.filter((code) => code !== 'en');

/** A language's part of the application is loaded when the user selects it. */
const MAX_COMPRESSED_SIZE = 60_000;

function matches(id: string, pattern: string): boolean {
  return pattern.endsWith('*') ? id.startsWith(pattern.slice(0, -1)) : id === pattern;
}

test.each(TRANSLATED_CODES)('%s: everything is translated except what stays English', async (locale) => {
  const texts = await loadTexts(locale);
  const untranslated = UNTRANSLATED_IDS.filter(({ languages }) =>
    ['*', locale].some((code) => languages.split(' ').includes(code)),
  );
  const patterns = untranslated.flatMap(({ ids }) => ids);
  const missing = Object.keys(enLocale).filter((id) => !Object.hasOwn(texts, id));
  expect(missing.filter((id) => !patterns.some((pattern) => matches(id, pattern)))).toEqual([]);
  expect(gzipSync(JSON.stringify(texts)).length).toBeLessThan(MAX_COMPRESSED_SIZE);
});

// These include texts that look like mistakes, such as English weekdays in Arabic.
test.each(Object.entries(fixedTexts))(
  '%s: texts with a fixed wording are unchanged',
  async (locale, expected) => {
    expect(await loadTexts(locale)).toMatchObject(expected);
  },
);

/** Shorter texts are often the same by chance, such as "Start" or "Filter". */
const MIN_COMPARED_LENGTH = 12;

test.each([
  ...TRANSLATED_CODES.map((code) => [code, 'en', 0.03] as const),
  ['da', 'no', 0.2],
  ['sv', 'no', 0.1],
  ['sv', 'da', 0.1],
  ['sk', 'cs', 0.1],
  ['uk', 'ru', 0.1],
  ['pt-BR', 'es', 0.1],
  ['it', 'es', 0.1],
  ['nl', 'de', 0.1],
  ['zh-TW', 'zh-CN', 0.1],
] as const)('%s is not a copy of %s', async (locale, otherLocale, maxShare) => {
  const [texts, others] = await Promise.all([locale, otherLocale].map(loadTexts));
  const compared = Object.entries(texts ?? {}).filter(
    ([id]) => (english[id] ?? '').length >= MIN_COMPARED_LENGTH,
  );
  const copied = compared.filter(([id, text]) => others?.[id] === text);
  expect(copied.length / compared.length).toBeLessThan(maxShare);
});
