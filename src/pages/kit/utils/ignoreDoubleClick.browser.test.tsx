import { render, screen } from '@testing-library/react';
import { type CSSProperties, useState } from 'react';
import { expect, test } from 'vitest';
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
