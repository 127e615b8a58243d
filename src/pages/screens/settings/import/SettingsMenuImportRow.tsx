/*
 * Renders the import entry of the settings menu in one of two forms. With at least one workspace
 * that permits imports it is a navigation item that pushes the IMPORT tab, otherwise a plain item
 * that opens the dialog for pasted text right away.
 */
import { Download } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionNavItem } from '../../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { useImportSpaces } from '../integrations/useImportSpaces';
import { useSettingsMenu } from '../SettingsMenuContext';
import { useOpenImportTasksModal } from './useOpenImportTasksModal';

/** A user who may not import into any workspace can only import pasted text. */
export function SettingsMenuImportRow() {
  const { pushTab } = useSettingsMenu();
  const openImportTasksModal = useOpenImportTasksModal();
  const icon = <Download aria-hidden />;
  const title = <FormattedMessage id="SettingsMenuSettingsTab.title.import" />;
  // The hook is called before the condition picks a branch, so it runs on every render, as React
  // requires.
  return useImportSpaces().length > 0 ? (
    <CardMenuSectionNavItem icon={icon} onClick={() => pushTab('IMPORT')}>
      {title}
    </CardMenuSectionNavItem>
  ) : (
    <CardMenuSectionItem icon={icon} onClick={() => void openImportTasksModal()}>
      {title}
    </CardMenuSectionItem>
  );
}
