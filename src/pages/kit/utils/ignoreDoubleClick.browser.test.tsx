import { render, screen } from '@testing-library/react';
import { type CSSProperties, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ignoreDoubleClick } from './ignoreDoubleClick';

const STYLE: CSSProperties = { position: 'absolute', top: 50, left: 0, width: 99, height: 99 };

function FormOverButton() {
  const [isOpen, setIsOpen] = useState(false);
  const open = () => {
    ignoreDoubleClick();
    setIsOpen(true);
  };
  return (
    <>
      <button type="button" style={STYLE} onClick={open}>
        Open
      </button>
      {isOpen && (
        <>
          <input ref={(field) => field?.focus()} />
          <button type="button" style={STYLE} disabled>
            Save
          </button>
        </>
      )}
    </>
  );
}

test('the second half of a double click on a disabled button leaves the focus in the new field', async () => {
  render(<FormOverButton />);
  await userEvent.dblClick(screen.getByText('Open'));
  await new Promise((resolve) => setTimeout(resolve));
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});

test('the second half is also ignored if the page changes when the pointer is released', async () => {
  const onMouse = vi.fn(({ type, detail }: { type: string; detail: number }) => [type, detail]);
  window.addEventListener('pointerup', ignoreDoubleClick, { once: true });
  render(
    <button type="button" onMouseDown={onMouse} onClick={onMouse}>
      Grid
    </button>,
  );
  await userEvent.dblClick(screen.getByText('Grid'));
  expect(onMouse.mock.results.map(({ value }) => value)).toEqual([
    ['mousedown', 1],
    ['click', 1],
  ]);
});
