import { openModal } from '../../kit/modals/openModal';

/** Shows the help with all keys. */
export async function openKeyboardShortcuts(): Promise<void> {
  const { KeyboardShortcutsModal } = await import('./KeyboardShortcutsModal');
  await openModal(KeyboardShortcutsModal);
}
