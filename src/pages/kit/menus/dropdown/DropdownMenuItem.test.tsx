/*
 * Checks which mouse handlers a menu item calls when it is plain, loading or disabled.
 */
import { cleanup, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { DropdownMenuItem } from './DropdownMenuItem';

afterEach(cleanup);

// Both click handlers are passed, so `onClick` stays at 0 even for the plain item, as
// `onClickNative` wins. Loading changes no count, while disabled stops the hover handler too.
test.each([
  [{}, { onClickNative: 1, onClick: 0, onMouseEnter: 1 }],
  [{ loading: true }, { onClickNative: 1, onClick: 0, onMouseEnter: 1 }],
  [{ disabled: true }, { onClickNative: 0, onClick: 0, onMouseEnter: 0 }],
])('with %o, the handler call counts are %o', (state, expected) => {
  const handlers = { onClickNative: vi.fn(), onClick: vi.fn(), onMouseEnter: vi.fn() };
  const { container } = render(<DropdownMenuItem {...state} {...handlers} />);
  const item = container.firstElementChild as Element;
  fireEvent.mouseEnter(item);
  fireEvent.click(item);
  for (const [name, count] of Object.entries(expected)) {
    expect(handlers[name as keyof typeof handlers], name).toHaveBeenCalledTimes(count);
  }
});
