import './morph.css';

/** Every item passed to `morph` must have this class. */
export const MORPH_ITEM_CLASSNAME = 'morphItem';

type Elements = readonly HTMLElement[] | null | undefined;

function setTransformTo(element: HTMLElement, own: DOMRect, other: DOMRect): void {
  element.style.setProperty('--translateX', `${other.x - own.x}px`);
  element.style.setProperty('--translateY', `${other.y - own.y}px`);
  element.style.setProperty('--scaleX', `${other.width / own.width}`);
  element.style.setProperty('--scaleY', `${other.height / own.height}`);
}

async function waitForAnimations(element: HTMLElement): Promise<void> {
  const animations = element.getAnimations();
  const controller = new AbortController();
  // A hidden window renders no frames, so the animations would never finish.
  const finishIfHidden = () => {
    if (document.hidden) for (const animation of animations) animation.finish();
  };
  document.addEventListener('visibilitychange', finishIfHidden, { signal: controller.signal });
  finishIfHidden();
  // Removing the element cancels its animations, which also counts as finished.
  await Promise.allSettled(animations.map(({ finished }) => finished));
  controller.abort();
}

/**
 * Animates each item of one group into the item at the same index of the other group. Rejects if either group
 * is missing or empty.
 */
export async function morph(
  fromContainer: HTMLElement | null | undefined,
  fromItems: Elements,
  toContainer: HTMLElement | null | undefined,
  toItems: Elements,
): Promise<void> {
  const last = fromItems?.at(-1);
  if (!fromContainer || !toContainer || !fromItems || !last || !toItems?.length) return Promise.reject();

  const toRects = toItems.map((item) => item.getBoundingClientRect());
  const fromRects = fromItems.map((item) => item.getBoundingClientRect());
  for (const [index, fromItem] of fromItems.entries()) {
    const [toItem, fromRect, toRect] = [toItems[index], fromRects[index], toRects[index]];
    if (!toItem || !fromRect || !toRect) continue;
    setTransformTo(fromItem, fromRect, toRect);
    setTransformTo(toItem, toRect, fromRect);
  }
  fromContainer.classList.add('animateFrom');
  toContainer.classList.add('animateTo');
  await waitForAnimations(last);
  toContainer.classList.remove('animateTo');
}
