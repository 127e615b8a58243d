/*
 * Stacks three entries: a layout choice, a switch for multi-selection and printing. It keeps no
 * state; the view and the two callbacks come from the caller and are passed straight to the
 * entries that need them.
 */
import { CopyCheck } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { LayoutMenuItem } from '../../../widgets/toolbar/LayoutMenuItem';
import { PrintMenuItem } from './PrintMenuItem';

interface MoreMenuTasksProps {
  /** The view that "Print" prints. */
  view: TaskGroupsView;
  toggleMultiselection: () => void;
  /**
   * Only the print entry receives this, and calls it when printing has ended. Choosing
   * multi-selection runs `toggleMultiselection` and nothing else here.
   */
  closeMenu: () => void;
}

/** The "More options" menu of the views that span several lists. */
export function MoreMenuTasks({ view, toggleMultiselection, closeMenu }: MoreMenuTasksProps) {
  const { formatMessage } = useI18n();
  return (
    <div className="TasksToolBarSorting">
      <LayoutMenuItem />
      <DropdownMenuItem
        itemClassName="TasksToolBarSettings__Item"
        icon={<CopyCheck aria-hidden />}
        onClick={() => toggleMultiselection()}
      >
        {formatMessage('TasksToolBarSettings.multiSelection')}
      </DropdownMenuItem>
      <PrintMenuItem view={view} onPrinted={closeMenu} />
    </div>
  );
}
