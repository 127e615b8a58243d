/*
 * Renders the settings row that swaps the menu for the keyboard shortcuts.
 */
import { Keyboard } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { CardMenuSectionItem } from '../../kit/menus/cardMenu/CardMenuSectionItem';
import { openKeyboardShortcuts } from '../../navigation/shortcuts/openKeyboardShortcuts';
import { useSettingsMenu } from './SettingsMenuContext';

export function SettingsMenuShortcutsRow() {
  const { closeMenu } = useSettingsMenu();
  const open = () => {
    // The menu is asked to close first. The result of the opening call is then discarded, so
    // nothing here waits for it.
    closeMenu();
    void openKeyboardShortcuts();
  };
  return (
    <CardMenuSectionItem icon={<Keyboard aria-hidden />} onClick={open}>
      <FormattedMessage id="_.settingsMenu.shortcuts" />
    </CardMenuSectionItem>
  );
}
