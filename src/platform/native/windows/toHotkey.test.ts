/*
 * Checks the conversion of accelerators to hotkey parameters against a fake keyboard layout.
 */
import { expect, test } from 'vitest';
import { toHotkey } from './toHotkey';

/** A layout that types "/" with Shift and 7, and has no other punctuation. */
const scanCharacter = (code: number) => (code === '/'.charCodeAt(0) ? 0x137 : -1);

// 0x4003 combines MOD_NOREPEAT (0x4000), control (2) and alt (1). For "/", the layout's 0x137
// loses its shift bit and leaves key 0x37.
test.each([
  ['alt+control+a', { modifiers: 0x4003, key: 0x41 }],
  ['F12+Shift+Command', { modifiers: 0x400c, key: 0x7b }],
  ['control+num7', { modifiers: 0x4002, key: 0x67 }],
  ['control+space', { modifiers: 0x4002, key: 0x20 }],
  ['control+/', { modifiers: 0x4002, key: 0x37 }],
  ['control+[', undefined],
  ['control+a+b', undefined],
  ['control+shift', undefined],
])('%s is registered as %o', (accelerator, expected) => {
  expect(toHotkey(accelerator, scanCharacter)).toEqual(expected);
});
