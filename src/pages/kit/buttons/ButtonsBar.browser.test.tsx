/*
 * Checks in a laid-out dialog that the buttons stay within the window, and that a separator
 * appears only if the content is too tall to fit.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { BackdropCardModal } from '../modals/BackdropCardModal';
import { ButtonsBar } from './ButtonsBar';

afterEach(cleanup);

test.each([
  ['higher than', 3000, '""'],
  ['lower than', 50, 'none'],
])(
  'a dialog %s the window shows its buttons, separated only from content that scrolls',
  async (_, height, separator) => {
    render(
      <BackdropCardModal isVisible>
        <div style={{ minBlockSize: height, inlineSize: 200 }} />
        <ButtonsBar ids={['save']} renderButton={(id) => id} />
      </BackdropCardModal>,
    );
    // The ID is also rendered as the label, so it serves as the accessible name.
    const button = await screen.findByRole('button', { name: 'save' });
    await expect.poll(() => button.getBoundingClientRect().bottom).toBeLessThan(window.innerHeight);
    // An absent pseudo-element has the computed content "none".
    await expect
      .poll(() => getComputedStyle(button.parentElement as Element, '::before').content)
      .toBe(separator);
  },
);
