/*
 * Checks the card's enter animation and highlight through computed styles, which is why the colour
 * tokens are loaded.
 */
import '../tokens.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { BaseCard, type BaseCardHandle } from './BaseCard';

afterEach(cleanup);

test('calls onEnterAnimationEnd once and flashes on every blip()', async () => {
  const handleEnd = vi.fn();
  const card = createRef<BaseCardHandle>();
  render(
    <BaseCard ref={card} animationEnterIndex={1} onEnterAnimationEnd={handleEnd}>
      Notes
    </BaseCard>,
  );
  await waitFor(() => expect(handleEnd).toHaveBeenCalledOnce());

  const element = screen.getByRole('article');
  const idleColor = getComputedStyle(element).backgroundColor;
  // The second round shows that the highlight can be repeated once the idle colour is back. The
  // colour is read without waiting, so `blip()` has to take effect at once.
  for (let time = 0; time < 2; time++) {
    card.current?.blip();
    expect(getComputedStyle(element).backgroundColor).not.toBe(idleColor);
    await waitFor(() => expect(getComputedStyle(element).backgroundColor).toBe(idleColor));
  }
});
