/*
 * Checks `morph` with real layout: where the new items start and end, that a hidden window doesn't
 * delay it, and that missing input rejects. Each test builds its groups with `createGroup`.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { MORPH_ITEM_CLASSNAME, morph } from './morph';
import '../tokens.css';

afterEach(() => {
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

/**
 * Returns the container and its items as a pair, so that a group can be spread into two arguments
 * of `morph`.
 */
function createGroup(left: number, width: number): [HTMLElement, HTMLElement[]] {
  const group = document.createElement('div');
  const item = document.createElement('div');
  item.className = MORPH_ITEM_CLASSNAME;
  item.style.cssText = `position: absolute; left: ${left}px; top: 0; width: ${width}px; height: 10px`;
  group.append(item);
  document.body.append(group);
  return [group, [item]];
}

test('the new items start at the position and size of the old items', async () => {
  const from = createGroup(0, 100);
  const [container, items] = createGroup(300, 50);
  const morphing = morph(...from, container, items);
  // Measured before the first `await`, so the items must already be in the old place when `morph`
  // returns its promise.
  expect(items[0]?.getBoundingClientRect()).toMatchObject({ left: 0, width: 100 });

  await morphing;
  expect(items[0]?.getBoundingClientRect()).toMatchObject({ left: 300, width: 50 });
});

test('resolves without waiting for a frame when the window is hidden', async () => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  const morphing = morph(...createGroup(0, 100), ...createGroup(300, 50));
  const frame = new Promise((resolve) => requestAnimationFrame(() => resolve('frame')));
  // The frame would resolve to `frame`, so undefined shows that `morph` was first.
  expect(await Promise.race([morphing, frame])).toBeUndefined();
});

test('rejects when a container or its items are missing', async () => {
  const [group, items] = createGroup(0, 100);
  await expect(morph(group, items, group, [])).rejects.toBeUndefined();
  await expect(morph(null, items, group, items)).rejects.toBeUndefined();
});
