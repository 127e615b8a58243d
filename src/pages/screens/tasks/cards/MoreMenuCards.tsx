/*
 * Renders the menu entries that show or hide overdue cards and checked cards, followed by the
 * layout entry. Both switches read and write user settings through hooks. The routes in
 * cardRoutes.tsx read the same two hooks to build their query, so a change made here reaches the
 * columns without a prop or callback in between.
 */
import { CircleCheck, ClockAlert } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import {
  useShowMulticolumnChecked,
  useShowMulticolumnOverdue,
} from '../../../data/settings/userSettingsKeys';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { TogglePicker } from '../../../kit/toggles/TogglePicker';
import { LayoutMenuItem } from '../../../widgets/toolbar/LayoutMenuItem';

/** The "More options" menu of the views of the user's cards. */
export function MoreMenuCards() {
  const { formatMessage } = useI18n();
  const [showOverdue, setShowOverdue] = useShowMulticolumnOverdue();
  const [showChecked, setShowChecked] = useShowMulticolumnChecked();
  // The values are the booleans that the settings hold, so both pickers share this list and take
  // the setters directly as onChange.
  const options = [
    { value: true, label: formatMessage('_.show') },
    { value: false, label: formatMessage('_.hide') },
  ];
  return (
    <div className="MoreMenuCards">
      <DropdownMenuItem
        icon={<ClockAlert aria-hidden />}
        accessory={
          <TogglePicker
            label={formatMessage('_.tasks.overdue')}
            options={options}
            value={showOverdue}
            onChange={setShowOverdue}
          />
        }
      >
        {formatMessage('_.tasks.overdue')}
      </DropdownMenuItem>
      <DropdownMenuItem
        icon={<CircleCheck aria-hidden />}
        accessory={
          <TogglePicker
            label={formatMessage('_.tasks.checkedStatus')}
            options={options}
            value={showChecked}
            onChange={setShowChecked}
          />
        }
      >
        {formatMessage('_.tasks.checkedStatus')}
      </DropdownMenuItem>
      <LayoutMenuItem />
    </div>
  );
}
