/*
 * Checks, for both menu button components, that a click while `isLoading` is set never reaches
 * `onClick`, and that the same mounted button responds again once loading has ended.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ButtonBlock } from './ButtonBlock';
import { ButtonRounded } from './ButtonRounded';

afterEach(cleanup);

test.each([
  ['ButtonRounded', ButtonRounded],
  ['ButtonBlock', ButtonBlock],
])('%s ignores clicks while it loads', (_, Button) => {
  const onClick = vi.fn();
  const button = (isLoading: boolean) => (
    <Button isLoading={isLoading} onClick={onClick}>
      Save
    </Button>
  );
  const { rerender } = render(button(true));
  // While loading, the button's accessible name is "Loading" instead of "Save".
  fireEvent.click(screen.getByRole('button', { name: 'Loading' }));
  expect(onClick).not.toHaveBeenCalled();

  rerender(button(false));
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  expect(onClick).toHaveBeenCalledOnce();
});
