/*
 * Keeps the choice of where a new item goes, and draws the menu that changes it. The hook stores
 * just ids and looks them up in the synced data at each render, so a renamed list or board shows
 * its new name. The picker holds no state: it marks the value it is given and reports a click
 * through onSelect.
 */
import { useAtomValue } from 'jotai';
import { Check, Lock } from 'lucide-react';
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { useSyncCategories2 } from '../../../data/categories/useSyncCategories2';
import { sectionSelectors } from '../../../data/sections/sectionSelectors';
import { cacheTaxonomy } from '../../../data/store/cacheTaxonomy';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { SimpleScrollView } from '../../../kit/scroll/SimpleScrollView';
import { PickerHeading } from '../../../widgets/moveToList/PickerHeading';
import { PickerRow } from '../../../widgets/moveToList/PickerRow';
import { SpaceBoards } from '../../../widgets/moveToList/SpaceBoards';
import type { Destination } from './useMyDayQuickAdd';
import './DestinationPicker.css';

/** The chosen list or board. It counts as not chosen once another device has archived it. */
export function useDestination() {
  const [chosen, setDestination] = useState<Destination | null>(null);
  const lists = useSyncCategories2().dictionary;
  const sections = useAtomValue(cacheTaxonomy.section.all).dictionary;
  // A board is chosen by its section, so finding its name takes two steps: from the section to its
  // board id, then from that id to the board.
  const section = chosen?.type === 'workspace' ? sections.get(chosen.sectionId) : undefined;
  const board = useSyncQueryModelById('board', section?.boardId ?? null);
  const place = chosen?.type === 'category' ? lists.get(chosen.id) : board;
  // The state itself isn't cleared when the place is missing. If the list or board comes back into
  // the data, the choice counts again.
  return { destination: place ? chosen : null, destinationName: place?.name, setDestination };
}

interface DestinationPickerProps {
  value: Destination | null;
  onSelect: (destination: Destination) => void;
}

/** The user's lists, and the boards that the user can add a card to. A card goes to the first section. */
export function DestinationPicker({ value, onSelect }: DestinationPickerProps) {
  const { categories, defaultCategoryId } = useSyncCategories();
  // The two maps have different keys: the first goes from a board id to its sections, the second
  // from a section id to the section.
  const { allMap: sectionsByBoard, groupedMap: sections } = useAtomValue(sectionSelectors.groupedByBoardId);
  const boardId = value?.type === 'workspace' ? sections.get(value.sectionId)?.boardId : undefined;
  // With nothing chosen, the default list is marked, since that is where the item will go. With a
  // board chosen, no list is marked.
  const categoryId = value?.type === 'workspace' ? undefined : (value?.id ?? defaultCategoryId);
  const selectBoard = (id: string) => {
    // A board without a section can't take a card, so a click on it reports nothing and the old
    // choice stays.
    const section = sectionsByBoard.get(id)?.[0];
    if (section) onSelect({ type: 'workspace', sectionId: section.id });
  };
  return (
    <SimpleScrollView className="DestinationPicker">
      <PickerHeading icon={<Lock className="u-small-icon" aria-hidden />}>
        <FormattedMessage id="_.sidebar.title.my-lists" />
      </PickerHeading>
      {categories.map(({ id, name }) => (
        <PickerRow
          key={id}
          name={name}
          selected={id === categoryId}
          onClick={() => onSelect({ type: 'category', id })}
        />
      ))}
      <SpaceBoards
        icon={(id) =>
          id === boardId && <Check className="DestinationPicker__check u-small-icon" aria-hidden />
        }
        onSelect={selectBoard}
      />
    </SimpleScrollView>
  );
}
