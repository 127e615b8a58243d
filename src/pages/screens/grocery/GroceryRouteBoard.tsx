/*
 * Lays out a grocery list as one block per section, with the add field below the scrolling part.
 * When the field creates an item, its id goes up into addedId and down through the sections to the
 * matching row, which scrolls itself into view. Within a section, ticked items sink to the end,
 * but the displayed order may be held back while the user is working in it. Arrow keys bubble from
 * the controls to one handler on the outer element.
 */
import { partition } from 'es-toolkit';
import { useAtomValue } from 'jotai';
import { useMemo, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { GrocerySectionRecord } from '../../../model/records/GrocerySectionRecord';
import { getGroceryCategoryName } from '../../data/grocery/groceryCatalog';
import { groceryCardsState, grocerySectionsState } from '../../data/grocery/grocerySelectors';
import { moveBetweenCheckboxes } from '../../kit/focus/moveBetweenCheckboxes';
import { useHeldOrder } from '../../kit/lists/useHeldOrder';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import { useKeptScroll } from '../../widgets/viewLayout/scrollStates';
import { AddGroceryItem } from './AddGroceryItem';
import { GroceryItem } from './GroceryItem';
import './GroceryRouteBoard.css';

/** The items of a grocery list, grouped by category, above the field that adds one. */
export function GroceryRouteBoard({ boardId }: { boardId: string }) {
  const { sorted: sections } = useAtomValue(grocerySectionsState.byBoardId(boardId));
  // Holds just the latest addition. Adding another item takes the mark from the previous row.
  const [addedId, setAddedId] = useState<string>();
  const scroller = useRef<HTMLDivElement>(null);
  // Ties the scroll position to the view's kept scroll state; the scroller ref and onScroll must
  // go to the same element.
  const { onScroll } = useKeptScroll(scroller);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys move the focus between the controls inside
    <div className="GroceryRouteBoard" data-focus-scope onKeyDown={moveBetweenCheckboxes}>
      <SimpleScrollView ref={scroller} className="GroceryRouteBoard__scroll" onScroll={onScroll}>
        {sections.length === 0 && (
          <p className="GroceryRouteBoard__empty">
            <FormattedMessage id="GroceryRouteBoard.emptyText" />
          </p>
        )}
        {sections.map((section, index) => (
          <GrocerySection
            key={section.id}
            section={section}
            addedId={addedId}
            // Another client may have created a second section for the same category.
            isContinued={section.groceryCategoryId === sections[index - 1]?.groceryCategoryId}
          />
        ))}
      </SimpleScrollView>
      <AddGroceryItem boardId={boardId} onAdd={setAddedId} />
    </div>
  );
}

interface GrocerySectionProps {
  section: GrocerySectionRecord;
  /**
   * True when the section before it has the same category. The heading is then left out, so both
   * read as one group; this relies on such sections being next to each other.
   */
  isContinued: boolean;
  /** The item that the user has just added to the list. */
  addedId: string | undefined;
}

function GrocerySection({ section, isContinued, addedId }: GrocerySectionProps) {
  const { id, groceryCategoryId, name } = section;
  // The stored section name is passed along with the category id. The title also labels the
  // section element, so a continued section without a heading still has an accessible name.
  const title = getGroceryCategoryName(useI18n(), groceryCategoryId, name);
  const items = useAtomValue(groceryCardsState.bySectionId(id));
  // partition keeps the order inside both halves: Apples (ticked), Leeks, Lemons (ticked), Pears
  // becomes Leeks, Pears, Apples, Lemons. The memo keeps the same array until the items change, so
  // other renders don't hand useHeldOrder a new one.
  const sorted = useMemo(
    () => partition(items, ({ status }) => status !== GroceryCardStatus.Checked).flat(),
    [items],
  );
  // The rows must be rendered from shown, not sorted. Otherwise a ticked row would jump away at
  // once and the next click could hit a different item. listProps has to be on the element around
  // the rows, since leaving it with the pointer lets the new order through.
  const { shown, listProps } = useHeldOrder(sorted);
  return (
    <section {...listProps} className="GrocerySection" aria-label={title}>
      {!isContinued && <h2 className="GrocerySection__title">{title}</h2>}
      <ul>
        {shown.map((item) => (
          <GroceryItem
            key={item.id}
            item={item}
            categoryId={groceryCategoryId}
            isJustAdded={item.id === addedId}
          />
        ))}
      </ul>
    </section>
  );
}
