import { useState } from 'react';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../../model/enums/CardCheckListStatus';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import { CheckList } from './CheckList';

interface ReadOnlyCheckListsProps {
  checklists: readonly CardChecklistRecord[];
  /** May include the items of other checklists. */
  items: readonly CardChecklistItemRecord[];
  sectionId: string | null;
}

/** Shows checklists that are not in the store. */
export function ReadOnlyCheckLists({ checklists, items, sectionId }: ReadOnlyCheckListsProps) {
  const [hidden, setHidden] = useState<Readonly<Record<string, boolean>>>({});
  return checklists
    .filter(({ status }) => status !== CardCheckListStatus.DELETED)
    .sort(Positioning2.comparePositionProperty)
    .map((checklist) => (
      <CheckList
        key={checklist.id}
        checklist={checklist}
        items={items
          .filter(
            ({ checklistId, status }) =>
              checklistId === checklist.id && status !== CardCheckListItemStatus.DELETED,
          )
          .sort(Positioning2.comparePositionProperty)}
        sectionId={sectionId}
        readonly
        isCollapsed={false}
        isCollapsible={false}
        hideCheckedItems={hidden[checklist.id] === true}
        onViewChange={(_key, isOn) => setHidden({ ...hidden, [checklist.id]: isOn })}
      />
    ));
}
