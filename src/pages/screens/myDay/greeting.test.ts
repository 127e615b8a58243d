/*
 * Pins the hours at which the part of the day changes, and the order in which a greeting name is
 * taken from a full name or, if that is blank, from the address.
 */
import { expect, test } from 'vitest';
import { getGreetingName } from '../../data/account/getGreetingName';
import { getPartOfDay } from './greeting';

test.each([
  ['05:59', 'night'],
  ['06:00', 'morning'],
  ['11:59', 'morning'],
  ['12:00', 'afternoon'],
  ['16:59', 'afternoon'],
  ['17:00', 'evening'],
  ['19:59', 'evening'],
  ['20:00', 'night'],
])('%s is %s', (time, expected) => {
  // Without a zone suffix, the string is parsed as local time, so the expected hours hold in
  // whatever time zone the tests run.
  expect(getPartOfDay(Date.parse(`2027-03-10T${time}`))).toBe(expected);
});

test.each([
  [' Nora Lindqvist', 'n@example.com', 'Nora'],
  ['Dr. Martin Weiss', 'm@example.com', 'Martin'],
  ['', 'nora.lindqvist@example.com', 'nora'],
  [null, 'NoraLindqvist@example.com', 'Nora'],
  [' ', 'józef77@example.com', 'józef'],
  ['', '', ''],
])('the user "%s" with the address "%s" is greeted as "%s"', (name, email, expected) => {
  expect(getGreetingName(name, email)).toBe(expected);
});
