import { cleanup, render } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test } from 'vitest';
import { OrderedChildrenSet, type OrderedChildrenSetHandle } from './OrderedChildrenSet';

afterEach(cleanup);

test('children keep the place where they were first seen, until the order is reset', () => {
  const ref = createRef<OrderedChildrenSetHandle>();
  const draw = (keys: string) => (
    <OrderedChildrenSet ref={ref}>
      {[...keys].map((key) => (
        <i key={key}>{key}</i>
      ))}
    </OrderedChildrenSet>
  );
  const { rerender, container } = render(draw('ab'));
  const orderAfter = (keys: string) => {
    rerender(draw(keys));
    return container.textContent;
  };

  expect(orderAfter('cba')).toBe('abc');
  expect(orderAfter('ca')).toBe('ac');
  expect(orderAfter('bca')).toBe('abc');
  ref.current?.resetOrder();
  expect(orderAfter('bca')).toBe('bca');
  expect(orderAfter('')).toBe('');
  expect(orderAfter('cab')).toBe('cab');
});
