/*
 * Checks that background choices survive being stored as text, and that unusable stored values
 * lead to a replacement.
 */
import { expect, test } from 'vitest';
import { customBgImage, deserializeFromString, NO_BACKGROUND, serializeToString } from './BackgroundChoice';
import { getThemeBackgroundUrl } from './getThemeBackgroundUrl';

/**
 * The raw URL has its own ? and &, which must be escaped to stay inside the url parameter.
 */
const photo = (color: string | null) =>
  customBgImage.unsplash({ id: 'a', color, urls: { raw: 'https://p.example/a?x=1&y=2' } });

test.each([
  ['37', customBgImage.bundled('37')],
  ['unsplashid=a&url=https%3A%2F%2Fp.example%2Fa%3Fx%3D1%26y%3D2&color=%23102030', photo('#102030')],
])('%s is read and written', (stored, choice) => {
  expect(deserializeFromString(stored)).toEqual(choice);
  expect(serializeToString(choice)).toBe(stored);
});

test('a photo without a URL is read as no background', () => {
  expect(deserializeFromString('unsplashid=a&color=red')).toEqual(NO_BACKGROUND);
});

// The number modulo 7 picks the replacement: '1' gives 32, '30' gives 33, and '-3' counts from the
// end and gives 35. Text without a number counts as 0 and gives 31.
test.each(['1', '30', '../secret', '-3'])(
  'the unknown picture "%s" is replaced by a current one',
  (identifier) => {
    const { hd } = getThemeBackgroundUrl(customBgImage.bundled(identifier), { isDarkMode: true });
    expect(hd).toMatch(/^\/assets\/themes\/dark\/4k\/3[1-7]\.svg$/);
  },
);
