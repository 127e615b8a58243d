/*
 * Checks the `u-row` styles in a real browser, because hovering, focus and computed opacity depend
 * on the loaded style sheets.
 */
import './tokens.css';
import './base.css';
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

afterEach(cleanup);

test('the tools of a row appear for the pointer and the keyboard, and disappear after a click', async () => {
  render(
    <>
      <div className="u-row">
        <button type="button">Low bowls</button>
        <button type="button" className="u-row-tool">
          Delete
        </button>
      </div>
      <p style={{ marginBlockStart: 100 }}>Elsewhere</p>
    </>,
  );
  const tool = page.getByRole('button', { name: 'Delete' });
  // Retries until the opacity matches, so a transition has time to finish.
  const expectOpacity = (opacity: number) => expect.element(tool).toHaveStyle({ opacity: String(opacity) });
  await expectOpacity(0);
  await page.getByRole('button', { name: 'Low bowls' }).click();
  await expectOpacity(1);
  // Moves the pointer away without clicking, so the focus isn't moved.
  await page.getByText('Elsewhere').hover();
  await expectOpacity(0);
  // Goes on from the clicked button to the tool, which must show while the pointer is elsewhere.
  await userEvent.keyboard('{Tab}');
  await expect.element(tool).toHaveFocus();
  await expectOpacity(1);
});
