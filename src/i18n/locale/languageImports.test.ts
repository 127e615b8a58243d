/*
 * Loads the chunk of each supported language except English and checks that moment then formats
 * dates in that language and reads them back.
 */
import moment from 'moment';
import { expect, test } from 'vitest';
import { SUPPORTED_LANGUAGE_CODES } from '../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { languageImports } from './languageImports';

const translated = SUPPORTED_LANGUAGE_CODES.filter((code) => code !== 'en');

test.each(translated)('%s formats dates in its own language and parses them back', async (code) => {
  const formatters = (await languageImports(code)).timeFormatters;
  const day = moment('2024-03-05').locale(code);

  // A chunk that registered no moment locale would leave the English month name.
  expect(day.format('MMMM')).not.toBe('March');
  expect(day.format(formatters.dateShort.DD_MM_YY)).toBe('5.3.24');
  for (const order of ['MM_DD_YY', 'DD_MM_YY'] as const) {
    const patterns = [...formatters.dateTextFieldFormatters[order]];
    // Parsing is offered all patterns of the order, so two patterns that conflict fail as well.
    const read = patterns.map((pattern) =>
      moment(day.format(pattern), patterns, code).locale('en').format('YYYY-MM-DD'),
    );
    expect(read).toEqual(patterns.map(() => '2024-03-05'));
  }
});
