import type { Ref } from 'react';

function attach<Element>(ref: Ref<Element>, element: Element | null): () => void {
  if (typeof ref === 'function') return ref(element) ?? (() => void ref(null));
  if (!ref) return () => {};
  ref.current = element;
  return () => {
    ref.current = null;
  };
}

/** One ref that hands its element to both. Keep the result: React lets go of the element when the ref changes. */
export function createCombinedRef<Element>(refA: Ref<Element>, refB?: Ref<Element>): Ref<Element> {
  if (!refB) return refA;
  return (element) => {
    const detachers = [refA, refB].map((ref) => attach(ref, element));
    return () => {
      for (const detach of detachers) detach();
    };
  };
}
