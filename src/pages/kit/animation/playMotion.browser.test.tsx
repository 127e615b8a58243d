/*
 * Checks how the text of the duration token becomes an animation's length in milliseconds.
 */
import { expect, onTestFinished, test } from 'vitest';
import { playMotion } from './playMotion';

test.each([
  ['400ms', 400],
  ['.4s', 400],
  ['0s', undefined],
  ['initial', undefined],
])('with the token "%s", an animation takes %s ms', (token, expected) => {
  const element = document.body.appendChild(document.createElement('p'));
  onTestFinished(() => element.remove());
  element.style.setProperty('--motion-calm', token);
  element.style.setProperty('--ease-move', 'ease');
  const animation = playMotion(element, { opacity: [0, 1] });
  // For a zero or unreadable token `playMotion` returns null, which the optional chain turns into
  // undefined.
  expect(animation?.effect?.getTiming().duration).toBe(expected);
});
