import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { PickerFrame, PickerRows } from './PickerFrame';
import { PickerRow } from './PickerRow';
import { SpaceBoards } from './SpaceBoards';

const FOOTER_OPTIONS = ['confirm'];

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
  const [boardId, setBoardId] = useState<string | null>(null);
  const [sectionId, setSectionId] = useState<string | null>(null);
  const sections = useSyncSectionsByBoard(boardId);
  const section = sections.find(({ id }) => id === sectionId);
  const openBoard = (id: string | null) => {
    setBoardId(id);
    setSectionId(null);
  };

  return (
    <PickerFrame active={boardId ? 'sections' : 'boards'}>
      <CardMenuTab label="boards">
        <CardMenuHeaderTab title={formatMessage('_.boardAndSectionPicker.title.board')} />
        <CardMenuBodyTab
          render={() => (
            <PickerRows takesFocus>
              <SpaceBoards
                spaceId={spaceId}
                firstBoardId={firstBoardId}
                icon={<ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />}
                onSelect={openBoard}
              />
            </PickerRows>
          )}
        />
      </CardMenuTab>
      <CardMenuTab label="sections">
        <CardMenuHeaderTab
          title={formatMessage('_.boardAndSectionPicker.title.section')}
          type="BACK"
          onClick={() => openBoard(null)}
        />
        <CardMenuBodyTab
          render={() => (
            <PickerRows takesFocus>
              {sections.map(({ id, name }) => (
                <PickerRow
                  key={id}
                  name={name}
                  selected={id === sectionId}
                  onClick={() => setSectionId(id)}
                />
              ))}
            </PickerRows>
          )}
        />
        <CardMenuButtonsBarFooterTab
          options={FOOTER_OPTIONS}
          disabledOptions={section ? [] : FOOTER_OPTIONS}
          renderButton={() => formatMessage('_.buttons.confirm')}
          onClick={() => section && onChange(section.id, section.boardId)}
        />
      </CardMenuTab>
    </PickerFrame>
  );
}
