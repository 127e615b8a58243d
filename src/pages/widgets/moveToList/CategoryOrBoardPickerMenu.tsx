import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import { CardMenuBodyTab, CardMenuHeaderTab, CardMenuTab } from '../../kit/menus/cardMenu/CardMenuTab';
import { type CategoryPickerMenuProps, CategoryRows } from './CategoryPickerMenu';
import { PickerFrame, PickerRows } from './PickerFrame';
import { SpaceBoards } from './SpaceBoards';
import { useChoiceTab } from './useChoiceTab';
import { useConvertTaskToCard } from './useConvertTaskToCard';

interface CategoryOrBoardPickerMenuProps extends CategoryPickerMenuProps {
  taskId: string;
  /** Called when the task has become a card. */
  onClose: () => void;
}

/** Offers the lists and, below them, the boards. Choosing a board's section turns the task into a card. */
export function CategoryOrBoardPickerMenu({
  title,
  taskId,
  onClose,
  ...rowsProps
}: CategoryOrBoardPickerMenuProps) {
  /** Undefined until a board has been opened, and null after going back to the lists. */
  const [boardId, setBoardId] = useState<string | null>();
  const { isConverting, convert } = useConvertTaskToCard(taskId, onClose);
  const sectionTab = useChoiceTab({
    label: 'sections',
    title,
    choices: useSyncSectionsByBoard(boardId),
    isBusy: isConverting,
    onBack: () => setBoardId(null),
    onConfirm: (section) => void convert(section),
  });

  return (
    <PickerFrame active={boardId ? 'sections' : 'lists'}>
      <CardMenuTab label="lists">
        <CardMenuHeaderTab title={title} />
        <CardMenuBodyTab
          render={() => (
            <PickerRows takesFocus={boardId === null}>
              <CategoryRows {...rowsProps} />
              <SpaceBoards
                icon={<ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />}
                onSelect={setBoardId}
              />
            </PickerRows>
          )}
        />
      </CardMenuTab>
      {sectionTab}
    </PickerFrame>
  );
}
