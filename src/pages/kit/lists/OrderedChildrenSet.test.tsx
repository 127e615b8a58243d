/*
 * Rerenders one mounted set with different key strings and reads its text back; the steps build on
 * each other, since the remembered order carries over.
 */
import { cleanup, render } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test } from 'vitest';
import { OrderedChildrenSet, type OrderedChildrenSetHandle } from './OrderedChildrenSet';

afterEach(cleanup);

test('children keep the order in which they first appeared until resetOrder is called', () => {
  const ref = createRef<OrderedChildrenSetHandle>();
  const list = (keys: string) => (
    <OrderedChildrenSet ref={ref}>
      {[...keys].map((key) => (
        <i key={key}>{key}</i>
      ))}
    </OrderedChildrenSet>
  );
  const { rerender, container } = render(list('ab'));
  const orderAfter = (keys: string) => {
    rerender(list(keys));
    return container.textContent;
  };

  expect(orderAfter('cba')).toBe('abc');
  // The absent b keeps its place in the order, so it returns to the middle in the next step.
  expect(orderAfter('ca')).toBe('ac');
  expect(orderAfter('bca')).toBe('abc');
  ref.current?.resetOrder();
  expect(orderAfter('bca')).toBe('bca');
  // An empty render also clears the order, so the next step follows the passed keys.
  expect(orderAfter('')).toBe('');
  expect(orderAfter('cab')).toBe('cab');
});
