import { CopyCheck, LayoutPanelTop } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useMulticolumnLayout } from '../../../data/settings/userSettingsKeys';
import type { TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { TogglePicker } from '../../../kit/toggles/TogglePicker';
import { PrintMenuItem } from './PrintMenuItem';

interface MoreMenuTasksProps {
  /** The view that "Print" prints. */
  view: TaskGroupsView;
  toggleMultiselection: () => void;
}

/** The "More options" menu of the views that span several lists. */
export function MoreMenuTasks({ view, toggleMultiselection }: MoreMenuTasksProps) {
  const { formatMessage } = useI18n();
  const [layout, setLayout] = useMulticolumnLayout();
  const layouts = [
    { value: 'default', label: formatMessage('_.default') },
    { value: 'compact', label: formatMessage('_.compact') },
  ] as const;
  return (
    <div className="TasksToolBarSorting">
      <DropdownMenuItem
        itemClassName="TasksToolBarSettings__Item"
        icon={<LayoutPanelTop aria-hidden />}
        accessory={<TogglePicker options={layouts} value={layout} onChange={setLayout} />}
      >
        {formatMessage('_.tasks.layout')}
      </DropdownMenuItem>
      <DropdownMenuItem
        itemClassName="TasksToolBarSettings__Item"
        icon={<CopyCheck aria-hidden />}
        onClick={() => toggleMultiselection()}
      >
        {formatMessage('TasksToolBarSettings.multiSelection')}
      </DropdownMenuItem>
      <PrintMenuItem view={view} />
    </div>
  );
}
