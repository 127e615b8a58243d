/*
 * Checks in a real browser that a double click on a menu item doesn't reach the calendar below.
 * The first click closes the menu, so the second press would land on the day and its release would
 * call `onRelease`.
 */
import { render, screen } from '@testing-library/react';
import { type CSSProperties, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { usePointerGesture } from './usePointerGesture';

/**
 * Day and button share this box, so the button, which comes later, covers the day completely.
 */
const STYLE: CSSProperties = { position: 'absolute', top: 0, left: 0, width: 99, height: 99 };

function MenuOverCalendar({ onRelease }: { onRelease: () => void }) {
  const follow = usePointerGesture();
  const [isOpen, setIsOpen] = useState(true);
  const choose = () => {
    ignoreDoubleClick();
    setIsOpen(false);
  };
  return (
    <>
      <div
        data-testid="day"
        style={STYLE}
        onPointerDown={() => follow({ onMove: vi.fn(), onEnd: vi.fn(), onRelease })}
      />
      {isOpen && (
        <button type="button" style={STYLE} onClick={choose}>
          Create
        </button>
      )}
    </>
  );
}

test('a double click on a menu item draws no event in the calendar below', async () => {
  const onRelease = vi.fn();
  render(<MenuOverCalendar onRelease={onRelease} />);
  await userEvent.dblClick(screen.getByText('Create'));
  expect(screen.queryByText('Create')).toBeNull();
  expect(onRelease).not.toHaveBeenCalled();

  // A separate click afterwards must still get through, so double clicks can't be ignored for
  // good.
  await userEvent.click(screen.getByTestId('day'));
  expect(onRelease).toHaveBeenCalledOnce();
});
