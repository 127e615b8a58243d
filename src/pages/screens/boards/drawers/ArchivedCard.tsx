/*
 * Draws an archived card from the record it is given, and reads only the surroundings from the
 * store: the space that decides about checkboxes, and the tags that the board offers. Nothing in
 * it edits the card, since the checkbox is disabled and the indicators are not editable.
 * `openActivity` is handed on to the indicators.
 */
import { useAtomValue } from 'jotai';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { CardTagsList_connector } from '../../../widgets/cards/CardTagsList_connector';
import { CardTileTitle } from '../../../widgets/cards/CardTileTitle';
import { CardIndicators } from '../../../widgets/cards/indicators/CardIndicators';
import { TaskItemCheckbox } from '../../../widgets/checkbox/TaskItemCheckbox';
import './ArchivedCard.css';

interface ArchivedCardProps {
  model: CardRecord;
  boardId: string;
  openActivity: () => void;
}

/** The read-only content of a card's tile. The card need not be in the store. */
export function ArchivedCard({ model, boardId, openActivity }: ArchivedCardProps) {
  const space = useAtomValue(spaceSelectors.byBoardId(boardId));
  const possibleTags = useAtomValue(tagSelectors.byBoardId(boardId));
  // If the space is not found, this is false. The title then isn't marked as checked either, even
  // for a card whose `isChecked` is true, so a completed look never appears without its checkbox.
  const hasCheckbox = space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere;
  return (
    <div className="ArchivedCard">
      <div className="ArchivedCard__head">
        {hasCheckbox && <TaskItemCheckbox theme="secondary" checked={model.isChecked} disabled />}
        <CardTileTitle
          ref={null}
          name={model.name}
          isChecked={hasCheckbox && model.isChecked}
          isSelected={false}
          isSingleLine={false}
          tabIndex={undefined}
        />
      </div>
      {model.tags.length > 0 && <CardTagsList_connector tagIds={model.tags} possibleTags={possibleTags} />}
      <CardIndicators model={model} isEditable={false} openActivity={openActivity} />
    </div>
  );
}
