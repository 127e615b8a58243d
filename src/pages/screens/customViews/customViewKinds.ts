/*
 * Defines the kinds of custom view that can be offered, each with its icon, title and description,
 * and finds the icon of an existing view. The table is the shared source: getCustomViewIcon looks
 * up the view's metadata type in it, so a kind added there gets its icon without a change to the
 * function.
 */
import { Calendar, CircleCheck, Columns3, type LucideIcon, Timer, Users } from 'lucide-react';
import type { MessageId } from '../../../i18n/MessageId';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { getCustomViewMetadata } from '../../data/customViews/CustomViewMetadata';

interface CustomViewKind {
  /**
   * Acts as the lookup key. `find` stops at the first match, so a type should appear once.
   */
  readonly type: CustomViewType;
  readonly Icon: LucideIcon;
  /**
   * A message ID, not display text; it has to be formatted before it is shown.
   */
  readonly title: MessageId;
  readonly description: MessageId;
}

/** In the order in which they are offered. */
export const CUSTOM_VIEW_KINDS: readonly CustomViewKind[] = [
  {
    type: CustomViewType.PEOPLE,
    Icon: Users,
    title: 'AppSidebarCreateCustomViewModal.option.people.title',
    description: 'AppSidebarCreateCustomViewModal.option.people.description',
  },
  {
    type: CustomViewType.DUE_DATE,
    Icon: Calendar,
    title: '_.tasks.dueDate',
    description: 'AppSidebarCreateCustomViewModal.option.dueDate.description',
  },
  {
    type: CustomViewType.BOARDS_AND_SECTIONS,
    Icon: Columns3,
    title: '_.filters.boardsAndSections',
    description: 'AppSidebarCreateCustomViewModal.option.boardsAndSections.description',
  },
  {
    type: CustomViewType.COMPLETED_TASKS,
    Icon: CircleCheck,
    title: 'AppSidebarCreateCustomViewModal.option.completedTasks.title',
    description: 'AppSidebarCreateCustomViewModal.option.completedTasks.description',
  },
  {
    type: CustomViewType.TIME_TRACKING,
    Icon: Timer,
    title: 'AppSidebarCreateCustomViewModal.option.timeTracking.title',
    description: 'AppSidebarCreateCustomViewModal.option.timeTracking.description',
  },
];

export function getCustomViewIcon(view: CustomViewRecord): LucideIcon {
  // May be undefined, as the metadata lookup can yield nothing.
  const type = getCustomViewMetadata(view)?.type;
  // A view without metadata, or with a type missing from the table, gets the Columns3 icon, so
  // callers can render the result without a check.
  return CUSTOM_VIEW_KINDS.find((kind) => kind.type === type)?.Icon ?? Columns3;
}
