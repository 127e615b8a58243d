/*
 * Offers the custom fields that can still be added as filter pills, in one group per board of the
 * view. It takes the view's fields, drops those that cannot be filtered or already have a pill,
 * and hands the rest to the shared picker under board headings.
 */
import { useAtomValue } from 'jotai';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { customFieldSelectors } from '../../../data/customFields/customFieldSelectors';
import { useCustomViewBoards } from '../../../data/customViews/useGroupingInput';
import { BoardName } from '../../../widgets/boardIcon/BoardName';
import {
  customFieldFilterIdsAtom,
  isFilterableField,
} from '../../../widgets/customFields/filters/customFieldFilterAtoms';
import { FilterPillPicker } from '../../../widgets/customFields/filters/TasksRouteCustomFieldFiltersPlusButton';
import './CustomViewRouteCustomFieldFiltersPlusButton.css';

/** Adds the pill of another field of the view's boards. The fields are grouped by board. */
export function CustomViewRouteCustomFieldFiltersPlusButton({
  customView,
}: {
  customView: CustomViewRecord;
}) {
  // Sorted below with `toSorted`, which copies, so the array from the hook keeps its order.
  const boards = useCustomViewBoards(customView);
  const { list } = useAtomValue(customFieldSelectors.byCustomViewId(customView.id));
  const shownIds = useAtomValue(customFieldFilterIdsAtom);
  // A board whose fields are all dropped here still gets its group, with an empty list.
  const others = list.filter((field) => isFilterableField(field) && !shownIds.includes(field.id));
  return (
    <FilterPillPicker
      groups={boards.toSorted(Positioning2.comparePositionProperty).map((board) => ({
        id: board.id,
        heading: (
          <h3 className="CustomViewRouteCustomFieldFiltersPlusButton__board">
            <BoardName board={board} />
          </h3>
        ),
        fields: others.filter(({ boardId }) => boardId === board.id),
      }))}
    />
  );
}
