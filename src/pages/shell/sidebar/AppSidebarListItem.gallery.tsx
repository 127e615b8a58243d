/*
 * Shows the sidebar row in its visual variants, as named examples with fixed data. Most examples
 * are static, while the reorderable one keeps its rows in state and applies the position edits it
 * gets back, so that a move stays visible. A shared wrapper gives the rows the sidebar's width and
 * background, and the examples spread common base props before setting their own.
 */
import { ChevronRight, LayoutGrid, List, Plus, ShoppingBasket, SquareKanban, Tag } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { MemoryRouter } from 'react-router';
import type { GallerySection } from '../../kit/gallery/GallerySection';
import { UnreadCountIndicator } from '../../kit/indicators/UnreadCountIndicator';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { AppSidebarGroupsItemsDraggable, AppSidebarSortableListItem } from './AppSidebarGroupsItemsDraggable';
import { AppSidebarListItem } from './AppSidebarListItem';

const SIDEBAR_STYLE = {
  maxInlineSize: 'var(--size-sidebar)',
  padding: 'var(--space-4)',
  background: 'var(--color-sidebar)',
};

/**
 * The rows are links and need a router around them. An in-memory one keeps clicks from changing
 * the address of the gallery page.
 */
function Rows({ children }: { children: ReactNode }) {
  return (
    <MemoryRouter>
      <ul style={SIDEBAR_STYLE}>{children}</ul>
    </MemoryRouter>
  );
}

/**
 * Spread first in the examples, so that props written after it, such as `isActive` or `icon`,
 * replace these defaults.
 */
const list = { href: '/', icon: <List aria-hidden />, isActive: false };
const board = { ...list, icon: <SquareKanban aria-hidden /> };

function Reorderable() {
  // Must stay sorted by position, because the draggable group takes a row's index in this array as
  // its place.
  const [boards, setBoards] = useState([
    { id: 'spring', name: 'Spring collection', position: '8000' },
    { id: 'shop', name: 'Shop front', position: '9000' },
    { id: 'orders', name: 'Orders', position: 'a000' },
  ]);
  // Does what a data store would do with the edits: rows with an edit take the new position, the
  // others keep theirs, and the result is sorted again. If "orders" is moved to the top, it gets a
  // position below "8000" and sorts first. `map` returns a new array, so sorting doesn't mutate
  // the state.
  const reposition = (edits: readonly { id: string; value: string }[]) =>
    setBoards(
      boards
        .map((moved) => ({
          ...moved,
          position: edits.find(({ id }) => id === moved.id)?.value ?? moved.position,
        }))
        .sort((a, b) => (a.position < b.position ? -1 : 1)),
    );
  return (
    <Rows>
      <AppSidebarGroupsItemsDraggable items={boards} onReposition={reposition}>
        {boards.map(({ id, name }) => (
          <AppSidebarSortableListItem {...board} key={id} id={id} title={name} />
        ))}
      </AppSidebarGroupsItemsDraggable>
    </Rows>
  );
}

/**
 * `satisfies` checks the object against the gallery's type without widening it. The reorderable
 * example is passed as a component because it uses state.
 */
export default {
  title: 'AppSidebarListItem',
  examples: {
    // Covers an active link, one with an icon after its title, and one with a coloured icon, each
    // with a count.
    links: () => (
      <Rows>
        <AppSidebarListItem {...list} title="Personal" count={9} isActive />
        <AppSidebarListItem
          {...list}
          title="Groceries"
          count={7}
          adornment={<ShoppingBasket className="u-small-icon" aria-hidden />}
        />
        <AppSidebarListItem {...list} title="#errands" icon={<Tag aria-hidden />} color="#0da5f3" count={2} />
      </Rows>
    ),
    'private and wide': () => (
      <Rows>
        <AppSidebarListItem {...board} title="Orders" isPrivate />
        <AppSidebarListItem
          {...board}
          title="Shop front"
          isWide
          adornment={<UnreadCountIndicator count={2} />}
        />
        <AppSidebarListItem
          {...board}
          title="Spring collection of glazed stoneware"
          isPrivate
          isWide
          adornment={<UnreadCountIndicator count={5} />}
        />
      </Rows>
    ),
    'buttons: with a dropdown, dimmed, dimmed and active': () => (
      <Rows>
        <AppSidebarListItem
          title="Custom views"
          icon={<LayoutGrid aria-hidden />}
          isActive={false}
          isWide
          adornment={<ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />}
          tooltipContent={['Due this week', 'By person'].map((name) => (
            <DropdownMenu.Item key={name} isClickable>
              {name}
            </DropdownMenu.Item>
          ))}
        />
        <AppSidebarListItem title="Add new board" icon={<Plus aria-hidden />} isActive={false} isDimmed />
        <AppSidebarListItem title="Create a view" icon={<Plus aria-hidden />} isActive isDimmed />
      </Rows>
    ),
    'reorderable by dragging or with Alt+Up and Alt+Down': Reorderable,
  },
} satisfies GallerySection;
