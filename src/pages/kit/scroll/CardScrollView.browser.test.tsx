/*
 * Checks in a browser that `blip` adds the highlight class and that it goes away by itself.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test } from 'vitest';
import '../tokens.css';
import { CardScrollView, type CardScrollViewHandle } from './CardScrollView';

afterEach(cleanup);

test('the outline is highlighted briefly', async () => {
  const card = createRef<CardScrollViewHandle>();
  render(<CardScrollView ref={card}>Kiln</CardScrollView>);
  const isHighlighted = () => screen.getByRole('article').classList.contains('CardScrollView--blip');
  card.current?.blip();
  // The class arrives with a later animation frame. Without this wait, the next one could pass
  // before the highlight had begun.
  await waitFor(() => expect(isHighlighted()).toBe(true));
  await waitFor(() => expect(isHighlighted()).toBe(false));
});
