import { openModal } from '../../kit/modals/openModal';

/** Asks whether to complete a task or card that has unchecked sub-items. */
export async function confirmOpenSubItems(): Promise<boolean> {
  const { ConfirmCardCheckedModal } = await import('./ConfirmCardCheckedModal');
  return (await openModal(ConfirmCardCheckedModal)) === true;
}
