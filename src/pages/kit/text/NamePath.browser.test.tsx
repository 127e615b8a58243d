/*
 * Checks in a real browser layout that a name too long for its row still shows its first letter,
 * whichever way the page around it reads.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { NamePath } from './NamePath';

afterEach(cleanup);

test.each(['ltr', 'rtl'])('on a page that reads %s, a long name keeps its beginning', (dir) => {
  const { container } = render(
    <div dir={dir} style={{ display: 'flex', inlineSize: 160 }}>
      <NamePath names={['Work', 'Weatherproof the north-facing windows']} />
    </div>,
  );
  const name = container.querySelector('.u-cut:last-child') as HTMLElement;
  const { left, right } = name.getBoundingClientRect();
  // A range over the first character gives the box of that letter alone. The box of the whole span
  // would not tell which end was cut off.
  const firstLetter = document.createRange();
  firstLetter.setStart(name.firstChild as Text, 0);
  firstLetter.setEnd(name.firstChild as Text, 1);
  const letter = firstLetter.getBoundingClientRect();
  expect(letter.left).toBeGreaterThanOrEqual(left);
  expect(letter.right).toBeLessThanOrEqual(right);
});
