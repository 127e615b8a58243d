/*
 * Presses the select-all shortcut with the focus first on a button and then in a text field, and
 * compares what is selected.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { OpenPageConnection } from './openPageConnection';
import { watchKeys } from './watchKeys';

afterEach(() => document.body.replaceChildren());

test('Ctrl+A selects the text of a field, but outside a field not every text in the window', async () => {
  document.body.innerHTML = '<p>Oak</p><button>Elm</button><textarea>Ash</textarea>';
  watchKeys({ sendToShell: vi.fn() } as unknown as OpenPageConnection, {});

  await userEvent.click(page.getByRole('button', { name: 'Elm' }));
  await userEvent.keyboard('{ControlOrMeta>}a{/ControlOrMeta}');
  expect(getSelection()?.toString()).toBe('');

  await userEvent.click(page.getByRole('textbox'));
  await userEvent.keyboard('{ControlOrMeta>}a{/ControlOrMeta}');
  // Chromium includes the selected text of a focused field here, so "Ash" alone shows that the
  // selection stayed within it.
  expect(getSelection()?.toString()).toBe('Ash');
});
