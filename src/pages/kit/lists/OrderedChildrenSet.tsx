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
  /** Makes the next render use the order in which the children are passed. */
  resetOrder(): void;
}

interface OrderedChildrenSetProps {
  /** Children without a key are not rendered. */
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

/**
 * Renders children in the order in which they first appeared, so that a child that is being dragged or is
 * animating out does not jump.
 */
export function OrderedChildrenSet({ children, ref }: OrderedChildrenSetProps) {
  const order = useRef(new Set<string>());
  useImperativeHandle(ref, () => ({ resetOrder: () => order.current.clear() }), []);

  const elements = collectByKey(children);
  if (elements.size === 0) order.current.clear();
  for (const key of elements.keys()) order.current.add(key);
  return Array.from(order.current, (key) => elements.get(key));
}
