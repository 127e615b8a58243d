/*
 * Renders a menu item that closes the settings menu and then opens the dialog for pasted text.
 */
import { ClipboardPaste } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { openModal } from '../../../kit/modals/openModal';
import { useSettingsMenu } from '../SettingsMenuContext';

/** Opens the dialog that turns pasted text into tasks. */
export function SettingsMenuImportTasksRow() {
  const { closeMenu } = useSettingsMenu();
  const open = async () => {
    closeMenu();
    // The dialog's module is loaded on demand, so this row doesn't pull it in. Later clicks reuse
    // the loaded module.
    const { ImportTasksModal } = await import('./ImportTasksModal');
    await openModal(ImportTasksModal);
  };
  return (
    <CardMenuSectionItem icon={<ClipboardPaste aria-hidden />} onClick={() => void open()}>
      <FormattedMessage id="ImportTasksModalContent.header.title" />
    </CardMenuSectionItem>
  );
}
