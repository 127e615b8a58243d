/*
 * Sends three requests at once through one guesser; the text without letters resolves with the
 * locale passed along, "fr".
 */
import { expect, test } from 'vitest';
import { LanguageGuesser } from './LanguageGuesser';

test('concurrent requests each resolve with the language of their own text', async () => {
  const guesser = new LanguageGuesser();
  const texts = ['Ich muss morgen die Fenster putzen', '12 34', 'Call the dentist tomorrow'];
  expect(await Promise.all(texts.map((text) => guesser.guess(text, 'fr')))).toEqual(['de', 'fr', 'en']);
});
