import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { useTrackedCard } from './useTrackedCard';

test('a running tracker keeps the name of its card when another member archives the card', async () => {
  const { desktop, result } = await renderWithRecords({ card: [{ id: 'vase', name: 'Vase' }] }, () =>
    useTrackedCard('vase'),
  );
  expect(result.current).toEqual({ name: 'Vase', isAvailable: true });
  act(() => desktop.receive({}, { card: ['vase'] }));
  expect(result.current).toEqual({ name: 'Vase', isAvailable: false });
});
