import type { Ref } from 'react';

function attach<Element>(ref: Ref<Element>, element: Element | null): () => void {
  if (typeof ref === 'function') return ref(element) ?? (() => void ref(null));
  if (!ref) return () => {};
  ref.current = element;
  return () => {
    ref.current = null;
  };
}

/**
 * Returns a ref that forwards the element to both refs. Memoise the result, because React detaches and
 * re-attaches a ref whenever its identity changes.
 */
export function createCombinedRef<Element>(refA: Ref<Element>, refB?: Ref<Element>): Ref<Element> {
  if (!refB) return refA;
  return (element) => {
    const detachers = [refA, refB].map((ref) => attach(ref, element));
    return () => {
      for (const detach of detachers) detach();
    };
  };
}
