import { createRef, type ReactNode, type RefObject, useState } from 'react';
import { useOutSideClick } from './useOutSideClick';

interface OutSideClickContextualProps {
  /** Gets a function that gives the ref for each element that counts as inside, by a name of its own. */
  // biome-ignore lint/suspicious/noExplicitAny: the refs go on any kind of element.
  render: (getInsideRef: (name: string) => RefObject<any>) => ReactNode;
  onOutSideClick?: (() => void) | undefined;
  ignoreOutSideClick?: boolean | undefined;
}

/** Tells about presses outside of elements that only its content knows. */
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
