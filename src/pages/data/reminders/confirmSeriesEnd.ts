/*
 * Shows a confirmation dialog whose code is imported on demand, and reports its answer. Any result
 * other than exactly `true` counts as a refusal.
 */
import { LazyModule } from '../../kit/hooks/LazyModule';
import { openModal } from '../../kit/modals/openModal';
import type { SeriesEndCause } from './ConfirmSeriesEndModal';

const dialogModule = new LazyModule(() => import('./ConfirmSeriesEndModal'));

/** Asks whether tasks or cards may stop repeating. */
export async function confirmSeriesEnd(cause: SeriesEndCause): Promise<boolean> {
  const { ConfirmSeriesEndModal } = await dialogModule.loadDialog();
  return (await openModal(ConfirmSeriesEndModal, { cause })) === true;
}
