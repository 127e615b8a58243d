/*
 * Renders several cards that share one stored preference and checks that a double click on a tag
 * switches them together, keeps the focus on that tag and doesn't reach the card's click handler.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import '../../kit/tokens.css';
import { CardTagsList_connector } from './CardTagsList_connector';

afterEach(cleanup);

const TAGS = ['Glaze', '', 'Kiln'].map((name, index) => ({ id: `t${index}`, name, color: '#0da5f3' }));

test('double-clicking a tag collapses the tags of all cards once and does not open the card', async () => {
  const { wrapper } = await createStoreWrapper({});
  const openCard = vi.fn();
  // The first card lists its tags out of order and with an ID that TAGS lacks, so Glaze is
  // expected before Kiln. The last card has no tags and adds no buttons.
  const cards = [['t2', 't0', 'gone'], ['t1'], []].map((tagIds) => (
    // biome-ignore lint/a11y/useKeyWithClickEvents: this is a stand-in for a card.
    <li key={tagIds.join()} onClick={openCard}>
      <CardTagsList_connector tagIds={tagIds} possibleTags={TAGS} />
    </li>
  ));
  render(cards, { wrapper });
  const getTags = () => screen.getAllByRole('button').map((tag) => `${tag.ariaLabel}:${tag.textContent}`);
  expect(getTags()).toEqual(['Glaze:Glaze', 'Kiln:Kiln', '(No title):']);

  const tag = screen.getByRole('button', { name: 'Kiln' });
  // fireEvent.click doesn't move the focus as a real click can, so it is set by hand.
  tag.focus();
  fireEvent.click(tag);
  // The second click arrives during the animation.
  fireEvent.click(tag);
  await expect.poll(getTags).toEqual(['Glaze:', 'Kiln:', '(No title):']);
  expect(document.activeElement?.ariaLabel).toBe('Kiln');
  expect(openCard).not.toHaveBeenCalled();
});
