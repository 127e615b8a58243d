/*
 * Runs the real detection, library included, on short titles, where the application's language,
 * day words and abbreviations often have to settle an unclear guess.
 */
import { expect, test } from 'vitest';
import { guessLanguage } from './guessLanguage';

// The columns are the text, the application's locale and the expected code. Only the part of the
// locale before the hyphen counts, so `pt-BR` gives `pt`.
test.each([
  ['Müll rausbringen Montag', 'de', 'de'],
  ['Tandarts maandag', 'nl', 'nl'],
  ['Dentista amanhã', 'pt-BR', 'pt'],
  ['Ring mamma imorgon', 'sv', 'sv'],
  ['Appeler maman demain à 18h30', 'en', 'fr'],
  ['Médico mañana a las 8 pm', 'es', 'es'],
  ['Medico domani alle 8 PM', 'it', 'it'],
  ['Miete überweisen am Freitag', 'en', 'de'],
  ['Afspraak maandag', 'en', 'nl'], // not Afrikaans
  ['Call the dentist about the appointment tomorrow', 'de', 'en'],
  ['12 34', 'de', 'de'],
  ['Overleg wo 15u', 'nl', 'nl'], // not German
  ['mon dentist 12:30', 'en', 'en'], // not French
  ['Bella discharge 4:30', 'en', 'en'], // not German
  ['Dentista domani 4:30', 'en', 'it'],
  ['dentist thurs 4:45', 'en', 'en'], // not French
  ['Find out what to do 5pm', 'nl', 'en'], // not Thursday
  ['Do laundry 17:00', 'de', 'en'],
])('"%s" in an application in %s is in "%s"', (text, ownLocale, language) => {
  expect(guessLanguage(text, ownLocale)).toBe(language);
});
