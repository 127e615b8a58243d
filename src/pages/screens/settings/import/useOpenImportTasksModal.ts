import { openModal } from '../../../kit/modals/openModal';
import { useSettingsMenu } from '../SettingsMenuContext';

/** Returns a function that opens the dialog which turns pasted text into tasks. */
export function useOpenImportTasksModal(): () => Promise<void> {
  const { closeMenu } = useSettingsMenu();
  return async () => {
    closeMenu();
    const { ImportTasksModal } = await import('./ImportTasksModal');
    await openModal(ImportTasksModal);
  };
}
