/*
 * Feeds the assignees dialog from several cards at once. `getSharedIds` splits their owners into
 * `shared` and `partial`, which the dialog gets as two separate lists, and its changes go straight
 * to `updateOwners`.
 */
import type { ComponentProps } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { getSharedIds } from '../../../data/cardSelection/sharedCardValues';
import { AssigneesDialog } from '../../../widgets/assignees/AssigneesDialog';

type DialogProps = ComponentProps<typeof AssigneesDialog>;

interface CardMultiselectionAssigneeProps
  extends Pick<DialogProps, 'isVisible' | 'fromRef' | 'boardId' | 'onClose'> {
  cards: readonly CardRecord[];
  updateOwners: DialogProps['onChange'];
}

export function CardMultiselectionAssignee({
  cards,
  updateOwners,
  ...dialogProps
}: CardMultiselectionAssigneeProps) {
  // Derived on each render, so the dialog follows the cards when their owners change.
  const { shared, partial } = getSharedIds(cards, 'owners');
  return <AssigneesDialog {...dialogProps} owners={shared} partialOwners={partial} onChange={updateOwners} />;
}
