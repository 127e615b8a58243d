/*
 * A picker with two pages, where choosing a board leads to its sections and confirming a section
 * reports both IDs. `boardId` is its only state of its own: it decides which page is active and
 * whose sections are loaded.
 */
import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import { CardMenuBodyTab, CardMenuHeaderTab, CardMenuTab } from '../../kit/menus/cardMenu/CardMenuTab';
import { PickerFrame, PickerRows } from './PickerFrame';
import { SpaceBoards } from './SpaceBoards';
import { useChoiceTab } from './useChoiceTab';

interface BoardAndSectionPickerMenuProps {
  /** Without it, the boards of all workspaces are offered. */
  spaceId?: string | null | undefined;
  firstBoardId?: string | null | undefined;
  onChange: (sectionId: string, boardId: string) => void;
}

/** Asks for the place of a new card: first a board, then one of its sections. */
export function BoardAndSectionPickerMenu({
  spaceId,
  firstBoardId,
  onChange,
}: BoardAndSectionPickerMenuProps) {
  const { formatMessage } = useI18n();
  // Null stands for the page of boards. Selecting a board sets it, and going back clears it.
  const [boardId, setBoardId] = useState<string | null>(null);
  // Hooks can't be called conditionally, so the tab and its query also exist before a board is
  // chosen, with null as the board. The label has to match the name given to `active` below.
  const sectionTab = useChoiceTab({
    label: 'sections',
    title: formatMessage('_.boardAndSectionPicker.title.section'),
    choices: useSyncSectionsByBoard(boardId),
    onBack: () => setBoardId(null),
    // The board's ID comes from the section itself, as the state may be null by its type.
    onConfirm: (section) => onChange(section.id, section.boardId),
  });

  return (
    <PickerFrame active={boardId ? 'sections' : 'boards'}>
      <CardMenuTab label="boards">
        <CardMenuHeaderTab title={formatMessage('_.boardAndSectionPicker.title.board')} />
        <CardMenuBodyTab
          render={() => (
            <PickerRows takesFocus>
              <SpaceBoards
                explainsEmpty
                spaceId={spaceId}
                firstBoardId={firstBoardId}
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
