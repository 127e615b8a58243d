/*
 * Checks in a real browser how an open dialog changes size when its content is replaced. The card
 * must start at its old size and end at the new one, while the new screen has its final width,
 * height and left edge from the start. Animations are paused as they are created, then finished by
 * hand, so both ends can be measured.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { BackdropCardModal } from './BackdropCardModal';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

// At 300 pixels the width stays the same and only the height changes, from 200 to 400.
test.each([500, 300])(
  'a dialog glides to its next screen, which stays in its final place (%i px wide)',
  async (newWidth) => {
    // The changing `key` makes React replace the article instead of resizing the old one.
    const page = (name: string, inlineSize: number, blockSize: number) => (
      <BackdropCardModal frameLess isVisible position="top">
        <article key={name} aria-label={name} style={{ inlineSize, blockSize }} />
      </BackdropCardModal>
    );
    const { rerender } = render(page('List', 300, 200));
    await waitFor(() => expect(document.querySelector('.BackdropModal--enter')).toBeNull());
    // The dialog counts as appearing until the next frame has begun.
    for (let frames = 0; frames < 2; frames++) await new Promise(requestAnimationFrame);
    const card = document.querySelector('.BackdropCardModal') as HTMLElement;

    // On a busy machine, the animations could otherwise be over before the test has seen them.
    const { animate } = Element.prototype;
    vi.spyOn(Element.prototype, 'animate').mockImplementation(function (this: Element, ...motion) {
      const animation = animate.apply(this, motion);
      animation.pause();
      return animation;
    });
    rerender(page('Editor', newWidth, 400));
    await expect.poll(() => card.getAnimations()).toHaveLength(1);
    const readBoxes = () =>
      [card, screen.getByRole('article', { name: 'Editor' })].map((element) => {
        const { width, height, left } = element.getBoundingClientRect();
        return { width, height, left };
      });
    const [cardAtStart, screenAtStart] = readBoxes();
    expect(cardAtStart).toMatchObject({ width: 300, height: 200 });
    // `subtree` also includes animations of elements inside the card, which are paused too.
    for (const motion of card.getAnimations({ subtree: true })) motion.finish();
    const [cardAtEnd, screenAtEnd] = readBoxes();
    expect(cardAtEnd).toMatchObject({ width: newWidth, height: 400 });
    expect(screenAtStart).toEqual(screenAtEnd);
  },
);
