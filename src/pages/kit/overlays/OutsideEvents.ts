import { belongsTo, findLayer, isLayerOpenedFrom, LAYER_CLASSNAME } from './layerOrigins';

/** Events in elements of this class are never outside of anything. */
export const OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES = 'js-OutsideEvent-always-ignore';

export interface OutsideWatcher {
  getElements(): readonly Element[];
  /** None while what is watched is closed. */
  getHandler(): ((event: Event) => void) | undefined;
}

/**
 * Tells open things about events outside of them, the innermost first and alone: a press beside a menu with an
 * open date picker closes the picker, the next one the menu.
 */
export class OutsideEvents {
  private static readonly _byRoot = new WeakMap<Element, OutsideEvents>();

  static of(root: Element): OutsideEvents {
    const events = OutsideEvents._byRoot.get(root) ?? new OutsideEvents(root);
    OutsideEvents._byRoot.set(root, events);
    return events;
  }

  private readonly _watchers = new Map<string, Set<OutsideWatcher>>();
  /** Left alone by the last press, and so by the click that it ends in. */
  private _spared: ReadonlySet<OutsideWatcher> = new Set();

  constructor(private readonly _root: Element) {}

  watch(eventName: string, watcher: OutsideWatcher): () => void {
    const watchers = this._watchers.get(eventName) ?? new Set();
    if (watchers.size === 0) this._root.addEventListener(eventName, this._handle);
    this._watchers.set(eventName, watchers.add(watcher));
    return () => {
      watchers.delete(watcher);
      if (watchers.size === 0) this._root.removeEventListener(eventName, this._handle);
    };
  }

  isSpared(watcher: OutsideWatcher): boolean {
    return this._spared.has(watcher);
  }

  /** For an event that the page must not see: only what was opened from inside the element learns of it. */
  handleWithin(element: Element, event: Event): void {
    this._notify(event, (watcher) => watcher.getElements().every((inner) => belongsTo(inner, element)));
  }

  private readonly _handle = (event: Event): void => this._notify(event, () => true);

  private _notify(event: Event, isAsked: (watcher: OutsideWatcher) => boolean): void {
    const watchers = [...(this._watchers.get(event.type) ?? [])];
    const outside = watchers.filter((watcher) => isAsked(watcher) && isOutside(event, watcher));
    const spared = outside.filter((watcher) => outside.some((other) => isOpenedFrom(other, watcher)));
    if (event.type === 'pointerdown') this._spared = new Set(spared);
    // The handlers are taken first: one of them may close what another belongs to.
    const handlers = outside
      .filter((watcher) => !spared.includes(watcher) && !(event.type === 'click' && this.isSpared(watcher)))
      .map((watcher) => watcher.getHandler());
    for (const handler of handlers) handler?.(event);
  }
}

function isOutside(event: Event, watcher: OutsideWatcher): boolean {
  if (!watcher.getHandler() || event.target === document.documentElement) return false;
  // The path at the time of the press: an earlier handler may have taken the pressed element away.
  const path = event.composedPath().filter((target) => target instanceof Element);
  if (path.some(({ classList }) => classList.contains(OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES))) return false;
  const layer = path.find(({ classList }) => classList.contains(LAYER_CLASSNAME));
  const isInside = (element: Element) =>
    path.includes(element) || (!!layer && isLayerOpenedFrom(layer, element));
  const elements = watcher.getElements();
  return elements.length > 0 && !elements.some(isInside);
}

/** Whether the inner one has a popup that was opened from inside the outer one. */
function isOpenedFrom(inner: OutsideWatcher, outer: OutsideWatcher): boolean {
  const outerElements = outer.getElements();
  const outerLayers = outerElements.map(findLayer);
  return inner
    .getElements()
    .some(
      (element) =>
        !outerLayers.includes(findLayer(element)) && outerElements.some((other) => belongsTo(element, other)),
    );
}
