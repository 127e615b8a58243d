import { belongsTo, findLayer, isLayerMounting, isLayerOpenedFrom, LAYER_CLASSNAME } from './layerOrigins';

/** Events inside an element with this class never count as outside events. */
export const OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES = 'js-OutsideEvent-always-ignore';

export interface OutsideWatcher {
  getElements(): readonly Element[];
  /** Returns undefined while the watched popup is closed. */
  getHandler(): ((event: Event) => void) | undefined;
}

/**
 * Notifies open popups of events outside them. When popups are nested, only the innermost is notified: if a
 * menu has an open date picker, the first outside click closes the picker and the second closes the menu.
 */
export class OutsideEvents {
  private static readonly _byRoot = new WeakMap<Element, OutsideEvents>();

  static of(root: Element): OutsideEvents {
    const events = OutsideEvents._byRoot.get(root) ?? new OutsideEvents(root);
    OutsideEvents._byRoot.set(root, events);
    return events;
  }

  private readonly _watchers = new Map<string, Set<OutsideWatcher>>();
  /**
   * The watchers that the last pointer-down skipped in favour of a nested popup. The click that follows skips
   * them too.
   */
  private _skipped: ReadonlySet<OutsideWatcher> = new Set();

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

  wasSkipped(watcher: OutsideWatcher): boolean {
    return this._skipped.has(watcher);
  }

  /**
   * Handles an event whose propagation a popup has stopped. Only watchers inside `element`, or in popups opened from
   * it, are notified.
   */
  handleWithin(element: Element, event: Event): void {
    this._notify(event, (watcher) => watcher.getElements().every((inner) => belongsTo(inner, element)));
  }

  /** Handles an event whose propagation was stopped, as if it had reached the root. */
  handleStopped(event: Event): void {
    this._notify(event, () => true);
  }

  private readonly _handle = (event: Event): void => this.handleStopped(event);

  private _notify(event: Event, isIncluded: (watcher: OutsideWatcher) => boolean): void {
    const watchers = [...(this._watchers.get(event.type) ?? [])];
    const outside = watchers.filter((watcher) => isIncluded(watcher) && isOutside(event, watcher));
    const skipped = outside.filter((watcher) => outside.some((other) => isOpenedFrom(other, watcher)));
    if (event.type === 'pointerdown') this._skipped = new Set(skipped);
    // Collect the handlers first, because calling one may close the popup of another.
    const handlers = outside
      .filter(
        (watcher) => !skipped.includes(watcher) && !(event.type === 'click' && this.wasSkipped(watcher)),
      )
      .map((watcher) => watcher.getHandler());
    for (const handler of handlers) handler?.(event);
  }
}

function isOutside(event: Event, watcher: OutsideWatcher): boolean {
  if (!watcher.getHandler() || event.target === document.documentElement) return false;
  // Use the event's path, because an earlier handler may have removed the target from the DOM.
  const path = event.composedPath().filter((target) => target instanceof Element);
  if (path.some(({ classList }) => classList.contains(OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES))) return false;
  const layer = path.find(({ classList }) => classList.contains(LAYER_CLASSNAME));
  // The layer may be a dialog that the watched popup has just opened.
  if (layer && isLayerMounting(layer)) return false;
  const isInside = (element: Element) =>
    path.includes(element) || (!!layer && isLayerOpenedFrom(layer, element));
  const elements = watcher.getElements();
  return elements.length > 0 && !elements.some(isInside);
}

/** Whether `inner` watches a popup that was opened from inside one of `outer`'s elements. */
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
