import { Calendar, ChartNoAxesGantt, type LucideIcon, SquareKanban, Table } from 'lucide-react';
import type { ComponentType } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { LazyModule } from '../../kit/hooks/LazyModule';
import type { SelectCard } from './useSelectCard';

/** The props of every view of a board. A view is mounted anew for each board. */
export interface BoardViewProps {
  board: BoardRecord;
  selectCard: SelectCard;
}

export interface BoardView {
  readonly viewType: BoardViewType;
  readonly name: MessageId;
  readonly Icon: LucideIcon;
  readonly module: LazyModule<ComponentType<BoardViewProps>>;
}

export const KANBAN_VIEW: BoardView = {
  viewType: BoardViewType.Kanban,
  name: '_.viewType.kanban',
  Icon: SquareKanban,
  module: new LazyModule(async () => (await import('./kanban/KanbanView')).KanbanView),
};

const TABLE_VIEW: BoardView = {
  viewType: BoardViewType.Table,
  name: '_.viewType.table',
  Icon: Table,
  module: new LazyModule(async () => (await import('./table/BoardTableView')).BoardTableView),
};

const CALENDAR_VIEW: BoardView = {
  viewType: BoardViewType.Calendar,
  name: '_.viewType.calendar',
  Icon: Calendar,
  module: new LazyModule(async () => (await import('./calendar/CalendarView')).CalendarView),
};

const TIMELINE_VIEW: BoardView = {
  viewType: BoardViewType.Timeline,
  name: '_.viewType.timeline',
  Icon: ChartNoAxesGantt,
  module: new LazyModule(async () => (await import('./timeline/TimelineView')).TimelineView),
};

/** The views in the order in which the toolbar offers them. */
export const VIEW_TYPE_OPTIONS: readonly BoardView[] = [
  KANBAN_VIEW,
  CALENDAR_VIEW,
  TABLE_VIEW,
  TIMELINE_VIEW,
];

/** Returns the view that shows a board. Other clients can store a view that doesn't exist here. */
export function getBoardView(preferredView: BoardViewType): BoardView {
  return VIEW_TYPE_OPTIONS.find(({ viewType }) => viewType === preferredView) ?? KANBAN_VIEW;
}
