import './morph.css';

/** The class that each morphing item carries. */
export const MORPH_ITEM_CLASSNAME = 'morphItem';

type Elements = readonly HTMLElement[] | null | undefined;

function setWay(element: HTMLElement, own: DOMRect, other: DOMRect): void {
  element.style.setProperty('--translateX', `${other.x - own.x}px`);
  element.style.setProperty('--translateY', `${other.y - own.y}px`);
  element.style.setProperty('--scaleX', `${other.width / own.width}`);
  element.style.setProperty('--scaleY', `${other.height / own.height}`);
}

async function waitForAnimations(element: HTMLElement): Promise<void> {
  const animations = element.getAnimations();
  const controller = new AbortController();
  // A hidden window draws no frames, so nothing would end in it.
  const finishIfHidden = () => {
    if (document.hidden) for (const animation of animations) animation.finish();
  };
  document.addEventListener('visibilitychange', finishIfHidden, { signal: controller.signal });
  finishIfHidden();
  // An element that is taken away meanwhile cancels its animations: that is an end too.
  await Promise.allSettled(animations.map(({ finished }) => finished));
  controller.abort();
}

/** Moves each item of one group into its counterpart of the other. Rejects when there is nothing to move. */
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
    setWay(fromItem, fromRect, toRect);
    setWay(toItem, toRect, fromRect);
  }
  fromContainer.classList.add('animateFrom');
  toContainer.classList.add('animateTo');
  await waitForAnimations(last);
  toContainer.classList.remove('animateTo');
}
