import { expect, test } from 'vitest';
import { findIana, WINDOWS_TO_IANA_MAP } from 'windows-iana';
import { getIanaTimeZone } from './getIanaTimeZone';

test('knows every time zone name of Windows', () => {
  const names = WINDOWS_TO_IANA_MAP.map(({ windowsName }) => windowsName);
  expect(names.map(getIanaTimeZone)).toEqual(
    names.map((name) => (name === 'UTC' ? name : findIana(name)[0])),
  );
});

test.each([
  ['Europe/Vienna', 'Europe/Vienna'],
  ['Nowhere Standard Time', null],
  ['constructor', null],
  ['', null],
])('reads %j as %j', (name, zone) => expect(getIanaTimeZone(name)).toBe(zone));
