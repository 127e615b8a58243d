import { LazyModule } from '../../kit/hooks/LazyModule';
import { openModal } from '../../kit/modals/openModal';

const dialogModule = new LazyModule(() => import('./ConfirmCardCheckedModal'));

/** Asks whether to complete a task or card that has unchecked sub-items. */
export async function confirmOpenSubItems(): Promise<boolean> {
  const { ConfirmCardCheckedModal } = await dialogModule.loadDialog();
  return (await openModal(ConfirmCardCheckedModal)) === true;
}
