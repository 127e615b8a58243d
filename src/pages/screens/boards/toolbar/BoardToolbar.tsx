import { useAtomValue } from 'jotai';
import { useResetAtom } from 'jotai/utils';
import { Lock } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { BOARD_NAME_MAX_LENGTH } from '../../../../model/config/limits';
import type { BoardViewType } from '../../../../model/enums/BoardViewType';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncUpdateBoards } from '../../../data/boards/useSyncUpdateBoards';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useBoardFilter } from '../../../data/filters/useBoardFilter';
import { useSyncSaveText } from '../../../data/store/useSyncSaveText';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { ResetFiltersButton } from '../../../kit/buttons/tools/ResetFiltersButton';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { useBoardRouter } from '../../../navigation/routes/useBoardRouter';
import { customFieldFilterIdsAtom } from '../../../widgets/customFields/filters/customFieldFilterAtoms';
import {
  TasksToolBarExtra,
  TasksToolBarFrame,
  TasksToolBarSeparator,
} from '../../../widgets/toolbar/TasksToolBarFrame';
import { useObserveToolbarSize } from '../../../widgets/toolbar/useObserveToolbarSize';
import { TasksToolBarBoardAutomations } from '../automations/TasksToolBarBoardAutomations';
import { type BoardView, VIEW_TYPE_OPTIONS } from '../boardViews';
import { TasksToolBarBoardFilters } from '../filters/TasksToolBarBoardFilters';
import { MoreMenuBoard } from '../menu/MoreMenuBoard';
import { AnnouncedFilterResults } from './AnnouncedFilterResults';
import { BoardPanes } from './BoardPanes';
import { ClearCompletedBoardCards } from './ClearCompletedBoardCards';
import { TasksToolBarBoardEmoji } from './TasksToolBarBoardEmoji';
import { TasksToolBarViewTypePicker } from './TasksToolBarViewTypePicker';
import { ToolBarControlTeamMembers } from './ToolBarControlTeamMembers';
import './BoardToolbar.css';

interface BoardToolbarProps {
  board: BoardRecord;
  view: BoardView;
  onViewTypeChange: (viewType: BoardViewType) => void;
}

/** The board's title, and below it the row of its controls. */
export function BoardToolbar({ board, view, onViewTypeChange }: BoardToolbarProps) {
  const { id } = board;
  const analytics = useAnalytics();
  const size = useObserveToolbarSize();
  const updateBoards = useSyncUpdateBoards();
  const saveText = useSyncSaveText('board', id);
  const { openPane, togglePane } = useBoardRouter();
  const { canUserEditBoard, canArchiveCards, canViewAutomations } = useTeamBoardPermissions(board);
  const { readonlyFilterState, reset } = useBoardFilter(id);
  const resetPills = useResetAtom(customFieldFilterIdsAtom);
  const isFamily = useAtomValue(spaceSelectors.byBoardId(id))?.spaceType === WorkspaceTypeT.Family;

  return (
    <TasksToolBarFrame
      size={size}
      hasSecondRow
      icon={
        <TasksToolBarBoardEmoji
          emoji={board.emoji}
          disabled={!canUserEditBoard}
          updateEmoji={(emoji) => {
            analytics?.track('emoji_changed_board');
            updateBoards([{ id, key: 'emoji', value: emoji ?? null }]);
          }}
        />
      }
      title={board.name}
      titleKey={id}
      maxLength={BOARD_NAME_MAX_LENGTH}
      isReadonly={!canUserEditBoard}
      updateTitle={(value) => saveText('name', value)}
      titleAccessory={board.isPrivate && <PrivateIcon />}
      extras={
        <>
          {readonlyFilterState.meta.isFilterActive && (
            <TasksToolBarExtra ref={size.registerExtraElement('customViewFilterReset')}>
              <AnnouncedFilterResults boardId={id} />
              <ResetFiltersButton
                onClick={() => {
                  reset();
                  resetPills();
                }}
              />
            </TasksToolBarExtra>
          )}
          {canArchiveCards && (
            <ClearCompletedBoardCards boardId={id} ref={size.registerExtraElement('clearCompleted')} />
          )}
        </>
      }
    >
      <div className="BoardToolbar__members">
        <ToolBarControlTeamMembers board={board} maxMembers={size.maxBoardMembers} />
        <TasksToolBarSeparator />
      </div>
      {!isFamily && VIEW_TYPE_OPTIONS.length > 1 && (
        <TasksToolBarViewTypePicker
          view={view}
          theme={size.buttonsTheme}
          onViewTypeChange={onViewTypeChange}
        />
      )}
      <TasksToolBarBoardFilters board={board} theme={size.buttonsTheme} />
      {!isFamily && canViewAutomations && (
        <TasksToolBarBoardAutomations
          board={board}
          isVisible={openPane === 'automations'}
          toggleVisibility={() => togglePane('automations')}
          theme={size.buttonsTheme}
        />
      )}
      <MoreMenuBoard board={board} boardViewType={view.viewType} />
      <BoardPanes boardId={id} readonly={!canUserEditBoard} />
    </TasksToolBarFrame>
  );
}

function PrivateIcon() {
  const { formatMessage } = useI18n();
  return (
    <TooltipSmallInfo
      className="BoardToolbar__private"
      position="bottom"
      text={<FormattedMessage id="_.privateIcon.tooltip" values={{ newLine: <br /> }} />}
    >
      <Lock role="img" aria-label={formatMessage('_.private')} />
    </TooltipSmallInfo>
  );
}
