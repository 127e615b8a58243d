/*
 * Presses Alt+B in a real browser to check that `isDisabled` takes the batch-mode shortcut away
 * and that a rerender brings it back.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TasksRouteKeyboardShortcuts } from './TasksRouteKeyboardShortcuts';

afterEach(cleanup);

test('the batch-mode shortcut is ignored while disabled, and works once enabled', async () => {
  const { wrapper } = await createStoreWrapper({});
  const toggle = vi.fn();
  const createView = (isDisabled: boolean) => (
    <TasksRouteKeyboardShortcuts toggleBatchMode={toggle} isDisabled={isDisabled}>
      Board
    </TasksRouteKeyboardShortcuts>
  );
  const { rerender } = render(createView(true), { wrapper });
  await userEvent.keyboard('{Alt>}b{/Alt}');
  expect(toggle).not.toHaveBeenCalled();
  // Rerenders the same mounted component, so the shortcut has to be registered by the change of
  // the prop and not by a new mount.
  rerender(createView(false));
  await userEvent.keyboard('{Alt>}b{/Alt}');
  expect(toggle).toHaveBeenCalledOnce();
});
