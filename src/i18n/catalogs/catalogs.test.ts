import { isEqual } from 'es-toolkit';
import { IntlMessageFormat } from 'intl-messageformat';
import { expect, test } from 'vitest';
import { SUPPORTED_LANGUAGE_CODES } from '../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { languageImports } from '../locale/languageImports';
import { enLocale } from './enLocale';
import { noTranslate } from './noTranslate';

type Elements = ReturnType<IntlMessageFormat['getAst']>;

interface Slots {
  /** Each with its kind: a number must stay one. */
  values: Set<string>;
  tags: Set<string>;
}

function findSlots(elements: Elements, slots: Slots = { values: new Set(), tags: new Set() }): Slots {
  for (const element of elements) {
    if ('children' in element) {
      slots.tags.add(element.value);
      findSlots(element.children, slots);
    } else if ('value' in element && element.type !== 0) {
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

// Its texts for other intervals name the time as well.
const ADDED_VALUES = ['ar CardRecurrenceText.daily.plural time:1'];

function findFault(locale: string, id: string, text: string): string | undefined {
  const original = english[id];
  if (original === undefined) return 'English has no such id';
  if (/(^|[^'])'[{<]/.test(text)) return 'an apostrophe switches off what follows it';
  try {
    const wanted = parse(original, 'en');
    const found = parse(text, locale);
    const unknown = [...found.values].filter(
      (value) => !wanted.values.has(value) && !ADDED_VALUES.includes(`${locale} ${id} ${value}`),
    );
    if (unknown.length > 0) return `no screen passes ${unknown}`;
    if (!isEqual(found.tags, wanted.tags)) return `tags are not ${[...wanted.tags]}`;
  } catch (error) {
    return String(error);
  }
  return undefined;
}

async function loadTexts(locale: string): Promise<Readonly<Record<string, string>>> {
  return locale === 'en' ? english : (await languageImports(locale)).importedMessages;
}

test.each(SUPPORTED_LANGUAGE_CODES)(
  '%s: every text can be shown where the English one is',
  async (locale) => {
    const texts = Object.entries(await loadTexts(locale));
    const faults = texts.flatMap(([id, text]) => {
      const fault = findFault(locale, id, text);
      return fault ? [`${id}: ${fault}`] : [];
    });
    expect(faults).toEqual([]);
    expect(texts).not.toEqual([]);
  },
);

test('a faulty translation is found', () => {
  const faults = [
    ['_.buttons.moreWithCount', '{number} more'],
    ['_.buttons.moreWithCount', "'{count}' more"],
    ['_.buttons.moreWithCount', '{count more'],
    ['_.calendar.recurrence.daily.plural', 'Every {interval} days'],
    ['_.boardAutomations.trigger.placeholder', 'When a task {btn}'],
    ['_.buttons.moreWithCounts', 'more'],
  ].map(([id = '', text = '']) => findFault('de', id, text));
  expect(faults).not.toContain(undefined);
});
