import { expect, test } from 'vitest';
import { toggleTag } from './tagSelection';

test('a tag that only some cards have is unselected by one toggle and selected by the next', () => {
  const once = toggleTag({ selected: new Set(), partial: new Set(['ash', 'iron']) }, 'ash');
  expect(once).toEqual({ selected: new Set(), partial: new Set(['iron']) });
  expect(toggleTag(once, 'ash')).toEqual({ selected: new Set(['ash']), partial: new Set(['iron']) });
});
