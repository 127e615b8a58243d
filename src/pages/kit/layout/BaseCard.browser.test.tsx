import '../tokens.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { BaseCard, type BaseCardHandle } from './BaseCard';

afterEach(cleanup);

test('a card tells of its own entry, and lights up each time it is asked', async () => {
  const handleEnd = vi.fn();
  const card = createRef<BaseCardHandle>();
  render(
    <BaseCard ref={card} animationEnterIndex={1} onEnterAnimationEnd={handleEnd}>
      Notes
    </BaseCard>,
  );
  await waitFor(() => expect(handleEnd).toHaveBeenCalledOnce());

  const element = screen.getByRole('article');
  const atRest = getComputedStyle(element).backgroundColor;
  for (let time = 0; time < 2; time++) {
    card.current?.blip();
    expect(getComputedStyle(element).backgroundColor).not.toBe(atRest);
    await waitFor(() => expect(getComputedStyle(element).backgroundColor).toBe(atRest));
  }
});
