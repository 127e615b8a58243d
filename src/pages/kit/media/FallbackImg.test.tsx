/*
 * Fires load errors by hand to check which URL the image shows.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { FallbackImg } from './FallbackImg';

afterEach(cleanup);

test('shows errorSrc after a load error, and tries again when src changes', () => {
  const image = () => screen.getByAltText<HTMLImageElement>('Ada');
  const { rerender } = render(<FallbackImg alt="Ada" src="a.png" errorSrc="none.png" />);
  fireEvent.error(image());
  expect(image().src).toContain('none.png');
  // This error belongs to the fallback itself, which must stay in place and not set off another
  // switch.
  fireEvent.error(image());
  expect(image().src).toContain('none.png');
  rerender(<FallbackImg alt="Ada" src="b.png" errorSrc="none.png" />);
  expect(image().src).toContain('b.png');
});
