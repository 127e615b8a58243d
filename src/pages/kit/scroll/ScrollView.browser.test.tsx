/*
 * Renders a `ScrollView` in a real browser and checks the order of its edge reports. Both
 * callbacks write to one shared log, and each step waits until the log holds the expected entries,
 * because the reports come from an IntersectionObserver and arrive after the scroll.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, waitFor } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test } from 'vitest';
import { ScrollView, type ScrollViewHandle } from './ScrollView';

afterEach(cleanup);

test('scrolls to each edge and reports when an edge enters or leaves the viewport', async () => {
  const log: string[] = [];
  const handle = createRef<ScrollViewHandle>();
  render(
    <ScrollView
      ref={handle}
      maxHeight={100}
      onScrolledToTopChange={(isAtEdge) => log.push(`top ${isAtEdge}`)}
      onScrolledToBottomChange={(isAtEdge) => log.push(`bottom ${isAtEdge}`)}
    >
      <div style={{ blockSize: 1000 }} />
    </ScrollView>,
  );
  // The content is 1000px tall in a 100px view, so the bottom edge starts out of sight. The top
  // edge is visible, as assumed, and so reports nothing.
  await waitFor(() => expect(log).toEqual(['bottom false']));
  await handle.current?.scrollToBottom('instant');
  // Sorted because the two edges may report in either order.
  await waitFor(() => expect(log.toSorted()).toEqual(['bottom false', 'bottom true', 'top false']));
  await handle.current?.scrollToTop('instant');
  // The first three entries belong to the steps above, so only the two new ones are compared.
  await waitFor(() => expect(log.slice(3).toSorted()).toEqual(['bottom false', 'top true']));
});
