/* These functions are copied into the page, so each must be self-contained. Times are in milliseconds. */

/** The parts of React's internal tree that `probeRenders` reads. */
interface Fiber {
  readonly flags: number;
  readonly type: unknown;
  readonly stateNode: unknown;
  readonly child: Fiber | null;
  readonly sibling: Fiber | null;
  readonly alternate: Fiber | null;
}

export interface RenderCounts {
  /** The IDs of the cards in whose tiles a component was rendered. */
  cardIds: string[];
  /** The number of components that were rendered on the board page outside of any tile. */
  others: number;
}

export interface BoardWindow extends Window {
  responseTime?: Promise<number>;
  stopFrames?: () => number[];
  renderCounts?: RenderCounts;
}

export interface ResponseProbe {
  /** The event that starts the clock. */
  event: 'click' | 'pointerup';
  /** The clock stops at the first paint after an element matches this selector… */
  present: string;
  /** …and none matches this one. */
  absent?: string;
}

/** Measures the time from the user's next input until its result has been painted. */
export function probeResponse({ event, present, absent }: ResponseProbe): void {
  const isDone = () => !!document.querySelector(present) && !(absent && document.querySelector(absent));
  if (isDone()) throw new Error('The result is already there before the input');
  (window as BoardWindow).responseTime = new Promise((resolve) => {
    const start = ({ timeStamp }: Event) => {
      const observer = new MutationObserver(() => {
        if (!isDone()) return;
        observer.disconnect();
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => resolve(performance.now() - timeStamp);
        requestAnimationFrame(() => port2.postMessage(null));
      });
      observer.observe(document.body, { childList: true, subtree: true, attributeFilter: ['class'] });
    };
    addEventListener(event, start, { capture: true, once: true });
  });
}

/**
 * Measures the time from the user's next click until a matching element can be read: it and everything around it is
 * opaque and has arrived in its place.
 */
export function probeReadable(selector: string): void {
  const isReadable = () => {
    let element = document.querySelector(selector);
    if (!element) return false;
    for (; element; element = element.parentElement) {
      const { opacity, transform, visibility } = getComputedStyle(element);
      if (opacity !== '1' || transform !== 'none' || visibility !== 'visible') return false;
    }
    return true;
  };
  if (isReadable()) throw new Error('The result is already there before the click');
  (window as BoardWindow).responseTime = new Promise((resolve) => {
    const start = ({ timeStamp }: Event) => {
      const check = () => {
        if (!isReadable()) return requestAnimationFrame(check);
        // The message arrives after this frame has been painted.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => resolve(performance.now() - timeStamp);
        port2.postMessage(null);
      };
      requestAnimationFrame(check);
    };
    addEventListener('click', start, { capture: true, once: true });
  });
}

/** Records the times between frames until `stopFrames` is called. */
export function probeFrames(): void {
  const starts: number[] = [];
  let frame = requestAnimationFrame(function record(now) {
    starts.push(now);
    frame = requestAnimationFrame(record);
  });
  (window as BoardWindow).stopFrames = () => {
    cancelAnimationFrame(frame);
    return starts.slice(1).map((start, index) => start - (starts[index] ?? start));
  };
}

/** Scrolls the columns of a view to their end and back, by `step` pixels per frame. */
export async function scrollBoardSideways({
  view: selector,
  step,
}: {
  view: string;
  step: number;
}): Promise<void> {
  const view = document.querySelector(selector);
  if (!view) throw new Error('No board is open');
  const frames = Math.floor((view.scrollWidth - view.clientWidth) / step);
  for (let frame = 0; frame < 2 * frames; frame++) {
    view.scrollLeft += frame < frames ? step : -step;
    await new Promise(requestAnimationFrame);
  }
}

/**
 * Scrolls a board at a steady speed, whatever the page keeps up with, as the wheel does. Returns the share of frames, in
 * percent, that showed a place without its column or cards. `down` scrolls the first section instead of the board.
 */
export async function probeBlankFrames({
  down,
  speed,
  duration,
}: {
  down: boolean;
  /** In pixels per millisecond. */
  speed: number;
  duration: number;
}): Promise<number> {
  const view = document.querySelector('.KanbanView');
  const column = view?.querySelector('.ColumnList');
  if (!view || !column) throw new Error('No board is open');
  const isColumnBlank = () => {
    const cards = [...column.querySelectorAll('[data-item-id]')];
    const [area, first, last] = [column, cards[0], cards.at(-1)].map((box) => box?.getBoundingClientRect());
    return !area || !first || !last || first.top > area.top + 1 || last.bottom < area.bottom - 1;
  };
  const isBoardBlank = () => {
    const { left, right } = view.getBoundingClientRect();
    return [...view.querySelectorAll('[data-group-id]')].some((place) => {
      const box = place.getBoundingClientRect();
      return box.right > left && box.left < right && !place.querySelector('.ColumnList');
    });
  };
  const nextFrame = () => new Promise<number>(requestAnimationFrame);
  const start = await nextFrame();
  let [frames, blank] = [0, 0];
  for (let now = start; now - start < duration; now = await nextFrame()) {
    const distance = (now - start) * speed;
    view.scrollTo({ left: down ? 0 : distance, behavior: 'instant' });
    if (down) column.scrollTo({ top: distance, behavior: 'instant' });
    frames++;
    if (down ? isColumnBlank() : isBoardBlank()) blank++;
  }
  for (const element of [view, column]) element.scrollTo({ top: 0, left: 0, behavior: 'instant' });
  return (100 * blank) / frames;
}

/**
 * Adds what React renders to `renderCounts` while that is set. It uses the hook for React's developer tools,
 * which production builds call too, so it must run before the page's scripts.
 */
export function probeRenders(): void {
  const PERFORMED_WORK_FLAG = 1;
  const findElement = (fiber: Fiber | null): Element | null =>
    fiber && (fiber.stateNode instanceof Element ? fiber.stateNode : findElement(fiber.child));

  const visit = (fiber: Fiber, parent: Element | null, counts: RenderCounts) => {
    if (typeof fiber.type !== 'string' && fiber.flags & PERFORMED_WORK_FLAG) {
      const element = findElement(fiber) ?? parent;
      const cardId = element?.closest<HTMLElement>('[data-item-id]')?.dataset.itemId;
      if (cardId === undefined) counts.others += element?.closest('.TasksRoute') ? 1 : 0;
      else if (!counts.cardIds.includes(cardId)) counts.cardIds.push(cardId);
    }
    // React shares the children of a subtree that it has skipped, and their flags are then outdated.
    if (fiber.child === fiber.alternate?.child) return;
    const element = fiber.stateNode instanceof Element ? fiber.stateNode : parent;
    for (let child = fiber.child; child; child = child.sibling) visit(child, element, counts);
  };
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot(_renderer: number, root: { current: Fiber }) {
        const { renderCounts } = window as BoardWindow;
        if (renderCounts) visit(root.current, null, renderCounts);
      },
    },
  });
}
