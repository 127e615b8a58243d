import {
  Children,
  isValidElement,
  type ReactElement,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useRef,
} from 'react';

export interface OrderedChildrenSetHandle {
  /** The next drawing takes the children's own order. */
  resetOrder(): void;
}

interface OrderedChildrenSetProps {
  /** Those without a key are left out. */
  children?: ReactNode;
  ref?: Ref<OrderedChildrenSetHandle> | undefined;
}

function collectByKey(children: ReactNode): Map<string, ReactElement> {
  const elements = new Map<string, ReactElement>();
  Children.forEach(children, (child) => {
    if (isValidElement(child) && child.key !== null && !elements.has(child.key))
      elements.set(child.key, child);
  });
  return elements;
}

/** Keeps children where they were first seen, so that what animates out or is dragged does not jump. */
export function OrderedChildrenSet({ children, ref }: OrderedChildrenSetProps) {
  const order = useRef(new Set<string>());
  useImperativeHandle(ref, () => ({ resetOrder: () => order.current.clear() }), []);

  const elements = collectByKey(children);
  if (elements.size === 0) order.current.clear();
  for (const key of elements.keys()) order.current.add(key);
  return Array.from(order.current, (key) => elements.get(key));
}
