/*
 * Runs findForeignDates at a fixed New York time and compares the matched words and the start of
 * each date with tables of expected results. One table repeats under two process time zones, one
 * varies the hour at which the text is typed, and the last holds texts that must give no date.
 */
import { TZDate } from '@date-fns/tz';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { findForeignDates } from './findForeignDates';

afterEach(() => void vi.unstubAllEnvs());

function find(language: string, text: string, [hour, minute] = [10, 20]) {
  // Wednesday, 10 March 2027. Daylight saving time starts on the 14th.
  const now = new TZDate(2027, 2, 10, hour, minute, 30, 'America/New_York');
  // For an interval only the start is compared. A value with seconds other than 00 keeps its "T"
  // and so fails the comparison.
  return findForeignDates(text, language, { now, isMonthFirst: false }).map((item) => [
    text.slice(item.start, item.end),
    (item.type === 'value' ? item : item.from).value.replace(/T(\d\d:\d\d):00/, ' $1'),
  ]);
}

// The result must not depend on the process's zone: 10:20 in New York is already 04:20 on 11 March
// in Auckland.
describe.each(['UTC', 'Pacific/Auckland'])('with the service in %s', (zone) => {
  test.each([
    ['es', 'Cena [el viernes a las 15:00]', '2027-03-12 15:00-05:00'],
    ['es', 'Cena [a las 21:00]', '2027-03-10 21:00-05:00'],
    ['es', '[a las 11] llamar a Ana', '2027-03-10 11:00-05:00'],
    ['fr', 'Appeler [à 15]', '2027-03-10 15:00-05:00'],
    ['es', 'Pagar el alquiler [hoy]', '2027-03-10 12:00-05:00'],
    ['es', 'Llamar [mañana]', '2027-03-11 00:00-05:00'],
    ['es', 'Dentista [el miércoles]', '2027-03-17 00:00-04:00'],
    ['de', 'Kino [heute Abend]', '2027-03-10 18:00-05:00'],
    ['de', 'Kino [11.3. 19:30]', '2027-03-11 19:30-05:00'],
    ['de', 'Kino [am 11.3. um 19:30]', '2027-03-11 19:30-05:00'],
    ['de', 'Miete [am 1.4.]', '2027-04-01 00:00-04:00'],
    ['de', '[in 2 Stunden] anrufen', '2027-03-10 12:20-05:00'],
    ['de', 'Tee [von 15 bis 17 Uhr]', '2027-03-10 15:00-05:00'],
    ['fr', 'Réunion [lundi à 14h30]', '2027-03-15 14:30-04:00'],
    ['sv', 'Ring [imorgon]', '2027-03-11 00:00-05:00'],
    ['ja', '[明日の午後3時]に会議', '2027-03-11 15:00-05:00'],
    // English titles whose language was guessed wrongly.
    ['es', 'Dentist [tomorrow at 15:00]', '2027-03-11 15:00-05:00'],
    ['fr', 'Call Sam [tomorrow]', '2027-03-11 00:00-05:00'],
    ['lv', 'Milk [tomorrow]', '2027-03-11 00:00-05:00'],
  ])('parses the %s text %s as %s', (language, marked, value) => {
    // Must come before find, which builds a Date in the process's local zone.
    vi.stubEnv('TZ', zone);
    const words = /\[(.*)\]/.exec(marked)?.[1];
    expect(find(language, marked.replace(/[[\]]/g, ''))).toEqual([[words, value]]);
  });
});

// At 18:00 the hour alone can't tell "morgen" from "morgen Abend": the parser copies the reference
// time, 18:00:01, for the first but gives 18:00:00 for the second.
test.each([
  ['am 10. März', 14, '2027-03-10 16:00-05:00'],
  ['am 10. März 2028', 14, '2028-03-10 00:00-05:00'],
  ['morgen Abend', 18, '2027-03-11 18:00-05:00'],
  ['morgen', 18, '2027-03-11 00:00-05:00'],
])('"%s" typed at %i:00 is %s', (text, hour, value) => {
  expect(find('de', text, [hour, 0])).toEqual([[text, value]]);
});

test.each([
  ['es', 'Llamar a 3 clientes'],
  ['fr', 'Acheter à 3 euros'],
  ['pt', 'Ligar a 2 clientes'],
  ['es', 'Ir al mar'],
  ['de', 'Mach das so'],
  ['de', 'Aufräumen #montag /morgen'],
  ['de', 'Update auf 1.2'],
])('finds no date in the %s text "%s"', (language, text) => {
  expect(find(language, text)).toEqual([]);
});
