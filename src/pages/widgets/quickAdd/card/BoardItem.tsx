/*
 * Shows the chosen board's name on a toolbar button and leaves the click to the parent, which
 * opens the section picker.
 */
import { Columns3 } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { SmartTypeTool } from '../SmartTypeTool';

/** Shows the board chosen for the next card. */
export function BoardItem({ boardId, onClick }: { boardId: string | null; onClick: () => void }) {
  const { formatMessage } = useI18n();
  // Undefined while no board is chosen, in which case the button shows its label instead.
  const name = useSyncQueryModelById('board', boardId)?.name;
  return (
    <SmartTypeTool
      icon={<Columns3 className="u-small-icon" aria-hidden />}
      label={formatMessage('_.board')}
      value={name}
      title={name}
      onClick={onClick}
    />
  );
}
