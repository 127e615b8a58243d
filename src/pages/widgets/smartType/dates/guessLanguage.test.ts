import { expect, test } from 'vitest';
import { guessLanguage } from './guessLanguage';

test.each([
  ['Müll rausbringen Montag', 'de', 'de'],
  ['Tandarts maandag', 'nl', 'nl'],
  ['Dentista amanhã', 'pt-BR', 'pt'],
  ['Ring mamma imorgon', 'sv', 'sv'],
  ['Appeler maman demain à 18h30', 'en', 'fr'],
  ['Call the dentist about the appointment', 'de', 'en'],
  ['12 34', 'de', ''],
])('"%s" in an application in %s is in "%s"', (text, ownLocale, language) => {
  expect(guessLanguage(text, ownLocale)).toBe(language);
});
