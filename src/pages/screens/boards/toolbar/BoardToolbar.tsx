import { BOARD_NAME_MAX_LENGTH } from '../../../../model/config/limits';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { TasksToolBarFrame } from '../../../widgets/toolbar/TasksToolBarFrame';
import { useObserveToolbarSize } from '../../../widgets/toolbar/useObserveToolbarSize';
import { getBoardView } from '../boardViews';
import { TasksToolBarBoardFilters } from '../filters/TasksToolBarBoardFilters';
import { MoreMenuBoard } from '../menu/MoreMenuBoard';

/** The board's title, and below it the row of its controls. */
export function BoardToolbar({ board }: { board: BoardRecord }) {
  const size = useObserveToolbarSize();
  return (
    <TasksToolBarFrame
      size={size}
      hasSecondRow
      title={board.name}
      titleKey={board.id}
      maxLength={BOARD_NAME_MAX_LENGTH}
    >
      <TasksToolBarBoardFilters board={board} theme={size.buttonsTheme} />
      <MoreMenuBoard board={board} boardViewType={getBoardView(board).viewType} />
    </TasksToolBarFrame>
  );
}
