/*
 * Composes the menu from entries that each carry out their own action, and passes them the list,
 * the view and the callback that closes the menu. It keeps no state. The presence of `category`
 * decides which entries appear, since most of them act on a list.
 */
import { CopyCheck } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CategoryRecord } from '../../../../model/records/CategoryRecord';
import type { TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { ArchiveCategoryMenuItem } from './ArchiveCategoryMenuItem';
import { ConvertToBoardMenuItem } from './ConvertToBoardMenuItem';
import { ConvertToListMenuItem } from './ConvertToListMenuItem';
import { PrintMenuItem } from './PrintMenuItem';
import { SuggestTasksMenuItem } from './SuggestTasksMenuItem';

interface TasksToolBarSettingsProps {
  /** Absent in the view of a label. */
  category: CategoryRecord | null | undefined;
  /** The view that "Print" prints. */
  view: TaskGroupsView;
  /**
   * Switches on multi-selection. The entry calls this alone, without `closeMenu`.
   */
  onActivateBatchMode: () => void;
  /**
   * Goes to the entries that suggest, convert to a board, print and archive. Converting to a
   * regular list doesn't receive it, so the menu stays open after that.
   */
  closeMenu: () => void;
}

/** The "More options" menu of a list or label. Closing the menu also unmounts the items' dialogs. */
export function TasksToolBarSettings({
  category,
  view,
  onActivateBatchMode,
  closeMenu,
}: TasksToolBarSettingsProps) {
  // Without a category, as for a label, only multi-selection and printing remain.
  return (
    <div className="TasksToolBarSettings">
      {category && <SuggestTasksMenuItem categoryId={category.id} closeMenu={closeMenu} />}
      <DropdownMenuItem
        itemClassName="TasksToolBarSettings__Item"
        icon={<CopyCheck aria-hidden />}
        onClick={() => onActivateBatchMode()}
      >
        <FormattedMessage id="TasksToolBarSettings.multiple-selection" />
      </DropdownMenuItem>
      {category && <ConvertToBoardMenuItem category={category} closeMenu={closeMenu} />}
      {category && <ConvertToListMenuItem category={category} />}
      <PrintMenuItem view={view} onPrinted={closeMenu} />
      {category && <ArchiveCategoryMenuItem category={category} onArchived={closeMenu} />}
    </div>
  );
}
