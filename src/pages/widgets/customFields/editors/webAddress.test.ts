/*
 * Checks which texts pass as web addresses, with one row for each text and its expected result.
 */
import { expect, test } from 'vitest';
import { isWebAddress } from './webAddress';

// Among the refused, "plan.x" fails because the last part of a domain needs two letters or more.
test.each([
  ['example.com', true],
  ['müller-bau.de:8080?q=1', true],
  ['192.168.0.7/wiki', true],
  ['https://kiln.sharepoint.com/:x:/r/sites/Studio/Plan.xlsx?d=w12&csf=1', true],
  ['https://maps.example.com/@51.05,3.72,15z', true],
  ["https://en.wiki.example/wiki/Kiln_(pottery)#Baker's_kiln", true],
  ['https://de.wiki.example/wiki/Öfen?q=100%', true],
  ['example.com/my plan', false],
  ['my wiki', false],
  ['plan.x', false],
  ['javascript:alert(1)', false],
])('whether %s is a web address: %s', (text, expected) => {
  expect(isWebAddress(text)).toBe(expected);
});
