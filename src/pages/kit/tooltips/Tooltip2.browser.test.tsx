import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Tooltip2 } from './Tooltip2';
import { placementModule } from './useTooltipPosition';

afterEach(cleanup);

test('a popover takes what is typed before it can be placed, and then appears next to its anchor', async () => {
  let finishLoading = () => {};
  const loading = new Promise<void>((resolve) => {
    finishLoading = resolve;
  });
  const load = placementModule.load.bind(placementModule);
  placementModule.loaded = null;
  vi.spyOn(placementModule, 'load').mockImplementation(() => loading.then(load));

  render(
    <Tooltip2 from={{ x: 200, y: 100 }} position="bottom-start" offset={0} isVisible>
      <input aria-label="Name" />
    </Tooltip2>,
  );
  const field = screen.getByLabelText<HTMLInputElement>('Name');
  field.focus();
  await userEvent.keyboard('Milk');
  expect(field.value).toBe('Milk');
  const isShownAt = (x: number, y: number) => document.elementFromPoint(x, y) === field;
  const { left, top } = field.getBoundingClientRect();
  expect(isShownAt(left + 5, top + 5)).toBe(false);

  finishLoading();
  await expect.poll(() => isShownAt(205, 105)).toBe(true);
  expect(document.activeElement).toBe(field);
});
