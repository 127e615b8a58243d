/*
 * Shows a menu item with a picker whose value is read from and written to the user's settings, so
 * this component keeps no state of its own.
 */
import { LayoutPanelTop } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { useMulticolumnLayout } from '../../data/settings/userSettingsKeys';
import { DropdownMenuItem } from '../../kit/menus/dropdown/DropdownMenuItem';
import { TogglePicker } from '../../kit/toggles/TogglePicker';

/** Switches all views with columns between the default and the compact layout. */
export function LayoutMenuItem() {
  const { formatMessage } = useI18n();
  const [layout, setLayout] = useMulticolumnLayout();
  // `as const` keeps the values as the literals 'default' and 'compact'. As plain strings, they
  // would lose the connection to the type of the setting.
  const layouts = [
    { value: 'default', label: formatMessage('_.default') },
    { value: 'compact', label: formatMessage('_.compact') },
  ] as const;
  return (
    <DropdownMenuItem
      itemClassName="TasksToolBarSettings__Item"
      icon={<LayoutPanelTop aria-hidden />}
      accessory={
        <TogglePicker
          label={formatMessage('_.tasks.layout')}
          options={layouts}
          value={layout}
          onChange={setLayout}
        />
      }
    >
      {formatMessage('_.tasks.layout')}
    </DropdownMenuItem>
  );
}
