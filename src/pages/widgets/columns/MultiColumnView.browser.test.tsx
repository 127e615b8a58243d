/*
 * Tests dragging and keyboard moves in a real browser, since both depend on the measured layout.
 * `show` renders three columns around a small stateful `View`, which saves each drop into its
 * notes and also records it in `drops`. The tests then send pointer or key events and compare the
 * visible order, written as one string such as `abc|deX|`, with the expected one. A drag stays
 * open until the test itself releases the pointer or presses Escape, so the preview can be checked
 * before anything is saved.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { act, cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { range } from 'es-toolkit';
import { createRef, type Ref, useImperativeHandle, useMemo, useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { GroupRenderer } from './GroupRenderer';
import { MultiColumnView } from './MultiColumnView';
import type { RenderItem } from './SortableItem';
import { type ItemReposition, useMultiColumnView } from './useMultiColumnView';

// The helpers search the whole screen by column name, so a view left over from an earlier test
// would make those names ambiguous.
afterEach(cleanup);

interface Note {
  id: string;
  groupId: string;
  position: string;
}

/**
 * ID and title are equal, so one name serves both to find a column on the screen and as a note's
 * `groupId`.
 */
const GROUPS = new Map(
  ['Left', 'Middle', 'Right'].map((id) => [id, { id, title: id, subtitle: null, position: null }]),
);
const groupBy = ({ groupId }: Note) => groupId;
/** Items with an upper-case ID can't be moved and are sorted last. */
const isItemSortable = ({ id }: Note) => id === id.toLowerCase();
/**
 * The first difference is -1 if only `a` can be moved, which puts it above `b`. Positions count
 * only when both notes are of the same kind.
 */
const sort = (a: Note, b: Note) =>
  Number(isItemSortable(b)) - Number(isItemSortable(a)) || Positioning2.comparePositionProperty(a, b);
const renderItem: RenderItem<Note> = ({ item }) => (
  <button type="button" data-row-focus style={{ display: 'block', inlineSize: '100%', blockSize: 50 }}>
    {item.id}
  </button>
);

/**
 * Positions are hexadecimal and 16 apart: three notes get 1000, 1010 and 1020. Even the 599th note
 * gets 3560, so the strings keep the same length.
 */
const createNotes = (groupId: string, ids: Iterable<string>): Note[] =>
  [...ids].map((id, index) => ({ id, groupId, position: (0x1000 + index * 16).toString(16) }));

interface ViewProps {
  initial: Note[];
  disableRepositionInGroup: boolean;
  drops: ItemReposition[];
  /** Receives a function that adds a note, to simulate a change from another device. */
  ref: Ref<(note: Note) => void>;
}

function View({ initial, disableRepositionInGroup, drops, ref }: ViewProps) {
  const [notes, setNotes] = useState(initial);
  // Without a dependency list the function is replaced after each render, so it adds to the
  // current notes and not to those of the first render.
  useImperativeHandle(ref, () => (note) => setNotes([...notes, note]));
  const { rootController } = useMultiColumnView({
    items: useMemo(() => new Map(notes.map((note) => [note.id, note])), [notes]),
    groups: GROUPS,
    groupBy,
    sort,
    isItemSortable,
    disableRepositionInGroup,
    // A drop has the same fields as a `Note`, so it can replace the note as it is.
    onItemReposition(drop) {
      drops.push(drop);
      setNotes(notes.map((note) => (note.id === drop.id ? drop : note)));
    },
  });
  return (
    <MultiColumnView
      rootController={rootController}
      renderItem={renderItem}
      renderGroup={(props, index) => (
        <GroupRenderer {...props} animationIndex={index} renderFooter={() => null} />
      )}
    />
  );
}

function show(initial: Note[], { disableRepositionInGroup = false, locale = 'en' as 'en' | 'ar' } = {}) {
  const drops: ItemReposition[] = [];
  const add = createRef<(note: Note) => void>();
  const { container } = render(
    <I18nProvider {...englishLocaleData} locale={locale}>
      <div style={{ display: 'flex', blockSize: 700 }}>
        <View ref={add} initial={initial} drops={drops} disableRepositionInGroup={disableRepositionInGroup} />
      </div>
    </I18nProvider>,
  );
  // Points are measured from the elements' boxes, which would be off while an entrance animation
  // is still moving them.
  for (const animation of document.getAnimations()) animation.finish();
  return { container, drops, add: (note: Note) => act(() => add.current?.(note)) };
}

/**
 * The column itself must exist, but it may be empty: `queryAllByRole` then returns an empty array
 * instead of throwing.
 */
const getItems = (name: string) => within(screen.getByRole('region', { name })).queryAllByRole('listitem');
const getColumns = () =>
  [...GROUPS.keys()]
    .map((name) =>
      getItems(name)
        .map((item) => item.textContent)
        .join(''),
    )
    .join('|');

/** Returns a point in the column, `row` item heights below its top. */
function getPoint(name: string, row: number) {
  // Measured afresh on each call, because scrolling and previews move the list. Row 1.7 is 98.6
  // pixels below its top, and row -0.5 is 29 pixels above it.
  const { left, top } = within(screen.getByRole('region', { name }))
    .getByRole('list')
    .getBoundingClientRect();
  return { clientX: left + 100, clientY: top + row * 58, isPrimary: true };
}

/**
 * Leaves the pointer down, so the caller has to end the drag. The target point is computed after
 * the first short move, from the layout at that moment.
 */
function drag(id: string, column: string, row: number): void {
  const item = screen.getByText(id);
  const { left, top } = item.getBoundingClientRect();
  fireEvent.pointerDown(item, { clientX: left + 20, clientY: top + 20, isPrimary: true });
  fireEvent.pointerMove(document, { clientX: left + 30, clientY: top + 20 });
  fireEvent.pointerMove(document, getPoint(column, row));
}

const NOTES = [...createNotes('Left', 'abc'), ...createNotes('Middle', 'deX')];

// The last two rows end in the initial order: `b` is dropped at its own place and `X` can't be
// moved. Neither may be saved, which is why that order expects no drops.
test.each([
  ['a', 'Left', 1.7, 'bac|deX|'],
  ['a', 'Left', 2.7, 'bca|deX|'],
  ['c', 'Left', -0.5, 'cab|deX|'],
  ['a', 'Middle', 0.8, 'bc|daeX|'],
  ['a', 'Middle', 9, 'bc|deaX|'], // never among the unsortable items
  ['b', 'Right', 5, 'ac|deX|b'],
  ['b', 'Left', 1.5, 'abc|deX|'],
  ['X', 'Left', 0, 'abc|deX|'],
])('dragging %s to %s at row %d previews and then saves %s', (id, column, row, expected) => {
  const { drops } = show(NOTES);
  drag(id, column, row);
  expect(getColumns()).toBe(expected);
  expect(drops).toEqual([]);
  fireEvent.pointerUp(document);
  expect(getColumns()).toBe(expected);
  expect(drops).toHaveLength(expected === 'abc|deX|' ? 0 : 1);
});

test('outside changes appear only after a drag ends, and Escape cancels the drag', () => {
  const { drops, add } = show(NOTES);
  drag('a', 'Right', 0);
  // Position 0800 sorts before `d` at 1000, so `n` comes first in its column once the drag has
  // ended.
  add({ id: 'n', groupId: 'Middle', position: '0800' });
  expect(getColumns()).toBe('bc|deX|a');
  fireEvent.keyDown(document, { key: 'Escape', code: 'Escape' });
  expect(getColumns()).toBe('abc|ndeX|');
  expect(drops).toEqual([]);
});

test.each([
  ['ltr', 'right', 1],
  ['rtl', 'left', -1],
] as const)('%s: a drag at the %s edge scrolls to the columns beyond it', async (dir, edge, sign) => {
  const { container } = show(NOTES);
  container.dir = dir;
  container.style.inlineSize = '500px';
  const view = container.querySelector('.MultiColumnView') as HTMLElement;
  drag('a', 'Left', 0);
  // Five pixels inside the edge. The pointer then rests, so only the scrolling can bring the last
  // column under it.
  fireEvent.pointerMove(document, { clientX: view.getBoundingClientRect()[edge] - sign * 5, clientY: 200 });
  await waitFor(() => expect(getColumns()).toBe('bc|deX|a'));
  fireEvent.pointerUp(document);
});

test('when repositioning is disabled, a drop changes only the column', () => {
  const { drops } = show(NOTES, { disableRepositionInGroup: true });
  drag('c', 'Middle', 0);
  // The pointer is at the top, yet `c` keeps its position 1020 and is previewed after `d` and `e`.
  // `X` has the same position but stays last because it can't be moved.
  expect(getColumns()).toBe('ab|decX|');
  screen.getByText('Drop here');
  fireEvent.pointerUp(document);
  expect(drops).toEqual([{ id: 'c', groupId: 'Middle', position: '1020' }]);
});

// In the third case `a` arrives at the top of the middle column, passes `d` and `e` with two
// presses, and the third press can't take it below `X`. In the fourth, the plain arrows go from
// `a` to `b` and across to `e`, which then moves. The Arabic case mirrors the horizontal keys.
test.each([
  ['en', '{Alt>}{ArrowDown}{/Alt}', 'bac|deX|', 'a'],
  ['en', '{Alt>}{ArrowUp}{ArrowLeft}{/Alt}', 'abc|deX|', 'a'],
  ['en', '{Alt>}{ArrowRight}{ArrowDown}{ArrowDown}{ArrowDown}{/Alt}', 'bc|deaX|', 'a'],
  ['en', '{ArrowDown}{ArrowRight}{Alt>}{ArrowRight}{/Alt}', 'abc|dX|e', 'e'],
  ['en', '{ArrowDown}{ArrowDown}{ArrowRight}{Alt>}{ArrowLeft}{/Alt}', 'abc|deX|', 'X'],
  ['ar', '{Alt>}{ArrowLeft}{/Alt}', 'bc|adeX|', 'a'],
] as const)(
  'in the locale %s, the keys %s result in %s with the focus on %s',
  async (locale, keys, expected, focused) => {
    show(NOTES, { locale });
    act(() => screen.getByText('a').focus());
    await userEvent.keyboard(keys);
    expect(getColumns()).toBe(expected);
    expect(document.activeElement?.textContent).toBe(focused);
  },
);

test('columns are virtualised above 600 items, and a drop in a scrolled column lands under the pointer', async () => {
  const { add, drops } = show([
    ...createNotes('Left', 'a'),
    ...createNotes(
      'Middle',
      range(599).map((n) => `n${n}`),
    ),
  ]);
  // 1 + 599 notes are exactly 600, so all are still rendered. Adding `b` makes 601, although the
  // middle column itself hasn't grown: the limit counts the items of all columns.
  expect(getItems('Middle')).toHaveLength(599);
  add({ id: 'b', groupId: 'Left', position: '2000' });
  await waitFor(() => expect(getItems('Middle').length).toBeLessThan(30));

  const list = within(screen.getByRole('region', { name: 'Middle' })).getByRole('list');
  list.parentElement?.scrollTo({ top: 20_000 });
  await waitFor(() => expect(Number(getItems('Middle')[0]?.dataset.index)).toBeGreaterThan(200));
  // After scrolling down, about three rows are rendered above the viewport, so the ninth is well
  // within view.
  const above = getItems('Middle')[8] as HTMLElement;
  drag('a', 'Left', 0);
  // The top of the scrolled list is far above the window, so only the horizontal coordinate of
  // `getPoint` is usable here.
  fireEvent.pointerMove(document, {
    ...getPoint('Middle', 0),
    clientY: above.getBoundingClientRect().bottom,
  });
  fireEvent.pointerUp(document);
  expect(drops).toHaveLength(1);
  expect(above.nextElementSibling?.textContent).toBe('a');
});
