/*
 * Checks that a key press acts on an item's current position, not on the index it was rendered
 * with. The test column takes the rendered IDs and the controller's IDs separately, so the two can
 * disagree.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { useColumnKeys } from './useColumnKeys';

afterEach(cleanup);

interface ColumnProps {
  renderedIds: readonly string[];
  currentIds: readonly string[];
  moveItem: () => void;
}

/**
 * The `data-group-id` and `data-item-id` attributes are what the key handler uses to find the
 * column and the item.
 */
function Column({ renderedIds, currentIds, moveItem }: ColumnProps) {
  const { onKeyDown } = useColumnKeys({
    groups: [{ id: 'column', title: 'Column' }],
    groupedItems: { get: () => currentIds.map((id) => ({ id })) },
    draggedItem: null,
    isItemSortable: () => true,
    moveItem,
  });
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles keys bubbling from the buttons
    <div data-group-id="column" onKeyDown={onKeyDown}>
      {renderedIds.map((id, index) => (
        <button key={id} type="button" data-item-id={id} data-index={index}>
          {id}
        </button>
      ))}
    </div>
  );
}

test('Alt+arrow moves the focused item although a colleague has added another since the last render', () => {
  const moveItem = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <Column renderedIds={['a', 'b']} currentIds={['new', 'a', 'b']} moveItem={moveItem} />
    </I18nProvider>,
  );
  fireEvent.keyDown(screen.getByRole('button', { name: 'a' }), { key: 'ArrowDown', altKey: true });
  // `a` was rendered at index 0 but is now at 1, so one step down gives 2. The outdated index
  // would have given 1.
  expect(moveItem).toHaveBeenCalledExactlyOnceWith({ id: 'a' }, 'column', { groupId: 'column', index: 2 });
});
