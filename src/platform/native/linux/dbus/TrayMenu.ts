import { isDeepStrictEqual } from 'node:util';
import type { MenuItem } from '../../../DesktopShell';
import type { BusObject, SessionBus, Variant } from './SessionBus';

export const MENU_PATH = '/MenuBar';
const INTERFACE = 'com.canonical.dbusmenu';
const ROOT_ID = 0;
const TOGGLE_TYPES: Record<string, string> = { checkbox: 'checkmark', radio: 'radio' };

type Properties = [name: string, value: Variant][];
type Layout = [id: number, properties: Properties, children: Variant[]];

interface Entry {
  item: MenuItem;
  childIds: number[];
}

/** The tray icon's menu, which the panel reads over the bus and draws itself. */
export class TrayMenu implements BusObject {
  /** Indexed by ID. The IDs follow the items' order, so they stay valid when an equal menu is set. */
  private _entries = flatten([]);
  private _revision = 1;

  readonly methods: BusObject['methods'] = {
    GetLayout: (id: number, depth: number) => ['u(ia{sv}av)', this._revision, this._getLayout(id, depth)],
    GetGroupProperties: (ids: number[]) => [
      'a(ia{sv})',
      (ids.length > 0 ? ids : [...this._entries.keys()]).map((id) => [id, this._describe(id)]),
    ],
    Event: (id: number, event: string) => void this._handleEvent(id, event),
    EventGroup: (events: [id: number, event: string][]) => {
      for (const [id, event] of events) this._handleEvent(id, event);
      return ['ai', []];
    },
    AboutToShow: (id: number) => ['b', this._prepare(id)],
    AboutToShowGroup: (ids: number[]) => ['aiai', ids.filter((id) => this._prepare(id)), []],
  };

  constructor(
    private readonly _bus: SessionBus,
    private readonly _onOpen: () => void,
  ) {}

  getProperties(): Record<string, Variant> {
    return { Version: ['u', 3], TextDirection: ['s', 'ltr'], Status: ['s', 'normal'] };
  }

  setItems(items: MenuItem[]): void {
    const previous = this._getLayout(ROOT_ID, -1);
    this._entries = flatten(items);
    if (isDeepStrictEqual(previous, this._getLayout(ROOT_ID, -1))) return;
    this._bus.emitSignal(MENU_PATH, INTERFACE, 'LayoutUpdated', ['ui', ++this._revision, ROOT_ID]);
  }

  /** Returns whether the panel must read the menu again before it shows it. */
  private _prepare(id: number): boolean {
    const revision = this._revision;
    if (id === ROOT_ID) this._onOpen();
    return this._revision !== revision;
  }

  private _handleEvent(id: number, event: string): void {
    const item = this._entries[id]?.item;
    if (event !== 'clicked' || !item || item.isEnabled === false) return;
    item.onClick?.();
    // Some panels announce only the first opening, so the ticks are brought up to date after each click.
    this._onOpen();
  }

  /** A negative depth includes all levels. */
  private _getLayout(id: number, depth: number): Layout {
    const childIds = depth === 0 ? [] : (this._entries[id]?.childIds ?? []);
    const children = childIds.map((childId): Variant => ['(ia{sv}av)', this._getLayout(childId, depth - 1)]);
    return [id, this._describe(id), children];
  }

  private _describe(id: number): Properties {
    const item = this._entries[id]?.item;
    if (!item) return [];
    const toggleType = TOGGLE_TYPES[item.type ?? 'normal'];
    const properties: Record<string, Variant> = {
      type: ['s', item.type === 'separator' ? 'separator' : 'standard'],
      // A single underscore would mark an access key.
      label: ['s', (item.label ?? '').replaceAll('_', '__')],
      enabled: ['b', item.isEnabled ?? true],
      visible: ['b', item.isVisible ?? true],
      ...(item.submenu && { 'children-display': ['s', 'submenu'] }),
      ...(toggleType && { 'toggle-type': ['s', toggleType], 'toggle-state': ['i', item.isChecked ? 1 : 0] }),
    };
    return Object.entries(properties);
  }
}

function flatten(items: MenuItem[]): Entry[] {
  const entries: Entry[] = [];
  const add = (item: MenuItem): number => {
    const entry: Entry = { item, childIds: [] };
    const id = entries.push(entry) - 1;
    entry.childIds = (item.submenu ?? []).map(add);
    return id;
  };
  add({ submenu: items });
  return entries;
}
