/*
 * Checks that the pointer's position doesn't carry over between tests. The second test proves
 * something only after the first, which leaves the pointer over the page.
 */
import { render, screen } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';

/**
 * Fills the viewport, so a pointer anywhere in it would hover over the button.
 */
const renderButton = () => {
  const { unmount } = render(
    <button type="button" style={{ position: 'fixed', inset: 0 }}>
      Everywhere
    </button>,
  );
  onTestFinished(unmount);
  return screen.getByRole('button');
};

test('a test leaves the pointer on the page', async () => {
  const button = renderButton();
  await userEvent.hover(button);
  expect(button.matches(':hover')).toBe(true);
});

test('the pointer is away when the next test begins', async () => {
  const button = renderButton();
  await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  expect(button.matches(':hover')).toBe(false);
});
