import { openModal } from '../../kit/modals/openModal';

/** Opens the modal that lists the keyboard shortcuts. */
export async function openKeyboardShortcuts(): Promise<void> {
  const { KeyboardShortcutsModal } = await import('./KeyboardShortcutsModal');
  await openModal(KeyboardShortcutsModal);
}
