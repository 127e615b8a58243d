import { fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test } from 'vitest';
import { useTileFocus } from './useTileFocus';

function Grid({ days }: { days: Readonly<Record<string, readonly string[]>> }) {
  const root = useRef<HTMLElement>(null);
  return (
    <section ref={root} aria-label="Calendar" {...useTileFocus(root, days, null)}>
      {Object.entries(days).map(([day, names]) => (
        <div key={day}>
          {names.map((name) => (
            <div key={name} className="MyCalendarItem" data-item-id={name}>
              <button type="button" data-row-focus>
                {name}
              </button>
            </div>
          ))}
        </div>
      ))}
    </section>
  );
}

test('the focus waits for a moved event whose new month is still being read', () => {
  const { rerender } = render(<Grid days={{ 31: ['Glaze'] }} />);
  const glaze = screen.getByRole('button', { name: 'Glaze' });
  glaze.focus();
  fireEvent.keyDown(glaze, { key: 'ArrowRight', altKey: true });
  rerender(<Grid days={{ 1: ['Fire'] }} />);
  expect(document.activeElement).toBe(screen.getByRole('region'));

  rerender(<Grid days={{ 1: ['Fire', 'Glaze'] }} />);
  expect(document.activeElement?.textContent).toBe('Glaze');
  expect(screen.getByRole('region').hasAttribute('tabindex')).toBe(false);
});
