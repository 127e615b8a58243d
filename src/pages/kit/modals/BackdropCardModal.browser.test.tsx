import '../tokens.css';
import '../base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { BackdropCardModal } from './BackdropCardModal';

afterEach(cleanup);

test.each([500, 300])(
  'a dialog glides to its next screen, which stays in its final place (%i px wide)',
  async (newWidth) => {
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

    // On a busy machine, the animation could otherwise be over before the test has seen it.
    vi.spyOn(card, 'animate').mockImplementation((...motion) => {
      const animation = Element.prototype.animate.apply(card, motion);
      animation.pause();
      return animation;
    });
    rerender(page('Editor', newWidth, 400));
    await expect.poll(() => card.getAnimations()).toHaveLength(1);
    const [glide] = card.getAnimations();
    const readBoxes = () =>
      [card, screen.getByRole('article', { name: 'Editor' })].map((element) => {
        const { width, height, left } = element.getBoundingClientRect();
        return { width, height, left };
      });
    const [cardAtStart, screenAtStart] = readBoxes();
    expect(cardAtStart).toMatchObject({ width: 300, height: 200 });
    glide?.finish();
    const [cardAtEnd, screenAtEnd] = readBoxes();
    expect(cardAtEnd).toMatchObject({ width: newWidth, height: 400 });
    expect(screenAtStart).toEqual(screenAtEnd);
  },
);
