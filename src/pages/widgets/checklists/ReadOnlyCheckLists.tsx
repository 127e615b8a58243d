/*
 * Renders checklists and items that are passed in as records, without editing, dragging or
 * collapsing. Deleted records are left out, and both levels are sorted with the same comparison. A
 * reader can only hide or show the checked items, a choice that is kept here for each checklist
 * until the component unmounts.
 */
import { useState } from 'react';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../../model/enums/CardCheckListStatus';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import { compareSiblings } from '../../data/updates/compareSiblings';
import { CheckList } from './CheckList';

interface ReadOnlyCheckListsProps {
  checklists: readonly CardChecklistRecord[];
  /** May include the items of other checklists. */
  items: readonly CardChecklistItemRecord[];
  sectionId: string | null;
}

/** Shows checklists that are not in the store. */
export function ReadOnlyCheckLists({ checklists, items, sectionId }: ReadOnlyCheckListsProps) {
  // Keyed by checklist ID. Without an entry, the checked items are shown, whatever the record's
  // own `hideCheckedItems` says.
  const [hidden, setHidden] = useState<Readonly<Record<string, boolean>>>({});
  // `filter` returns a new array, so sorting it in place leaves the caller's order alone.
  return checklists
    .filter(({ status }) => status !== CardCheckListStatus.DELETED)
    .sort(compareSiblings)
    .map((checklist) => (
      <CheckList
        key={checklist.id}
        checklist={checklist}
        items={items
          .filter(
            ({ checklistId, status }) =>
              checklistId === checklist.id && status !== CardCheckListItemStatus.DELETED,
          )
          .sort(compareSiblings)}
        sectionId={sectionId}
        readonly
        isCollapsed={false}
        isCollapsible={false}
        hideCheckedItems={hidden[checklist.id] === true}
        onViewChange={(_key, isOn) => setHidden({ ...hidden, [checklist.id]: isOn })}
      />
    ));
}
