/*
 * Checks that busy buttons swallow a click completely, with neither an onClick call nor a form
 * submission. Each case maps the shared isBusy flag to its component's own props. The same form is
 * rendered busy first and then idle.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { FormEvent } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { ButtonBlock } from './ButtonBlock';
import { ButtonRounded } from './ButtonRounded';
import { ConfirmDialogButton } from './ConfirmDialogButton';

afterEach(cleanup);

interface Props {
  isBusy: boolean;
  onClick: () => void;
}

test.each([
  [
    'a loading ButtonRounded',
    ({ isBusy, onClick }: Props) => <ButtonRounded submit isLoading={isBusy} onClick={onClick} />,
  ],
  [
    'a loading ButtonBlock',
    ({ isBusy, onClick }: Props) => <ButtonBlock submit isLoading={isBusy} onClick={onClick} />,
  ],
  [
    'a loading ConfirmDialogButton',
    ({ isBusy, onClick }: Props) => <ConfirmDialogButton type="submit" loading={isBusy} onClick={onClick} />,
  ],
  [
    'a ConfirmDialogButton with the success theme',
    ({ isBusy, onClick }: Props) => (
      <ConfirmDialogButton type="submit" theme={isBusy ? 'success' : 'primary'} onClick={onClick} />
    ),
  ],
])('%s neither calls onClick nor submits its form', (_, Button) => {
  const onClick = vi.fn();
  // Cancelling the submit event keeps the test DOM from trying to submit the form for real.
  const onSubmit = vi.fn((event: FormEvent) => event.preventDefault());
  const form = (isBusy: boolean) => (
    <form onSubmit={onSubmit}>
      <Button isBusy={isBusy} onClick={onClick} />
    </form>
  );
  const countCalls = () => [onClick.mock.calls.length, onSubmit.mock.calls.length];
  const { rerender } = render(form(true));
  fireEvent.click(screen.getByRole('button'));
  expect(countCalls()).toEqual([0, 0]);

  // The idle click must give [1, 1]. Without this half, a button that never reacts at all would
  // pass the test.
  rerender(form(false));
  fireEvent.click(screen.getByRole('button'));
  expect(countCalls()).toEqual([1, 1]);
});
