import { createRef, type ReactNode, type RefObject, useState } from 'react';
import { useOutSideClick } from './useOutSideClick';

interface OutSideClickContextualProps {
  /** Receives `getInsideRef`, which returns a ref for each name. Elements with these refs count as inside. */
  // biome-ignore lint/suspicious/noExplicitAny: the refs can be attached to any element type
  render: (getInsideRef: (name: string) => RefObject<any>) => ReactNode;
  onOutSideClick?: (() => void) | undefined;
  ignoreOutSideClick?: boolean | undefined;
}

/**
 * A render-prop form of `useOutSideClick`. Prefer the hook unless the set of inside elements is only known
 * while rendering.
 */
export function OutSideClickContextual({
  render,
  onOutSideClick,
  ignoreOutSideClick = false,
}: OutSideClickContextualProps) {
  const [refs] = useState(() => new Map<string, RefObject<Element | null>>());
  const content = render((name) => {
    const ref = refs.get(name) ?? createRef<Element>();
    refs.set(name, ref);
    return ref;
  });
  useOutSideClick([...refs.values()], ignoreOutSideClick ? undefined : onOutSideClick);
  return content;
}
