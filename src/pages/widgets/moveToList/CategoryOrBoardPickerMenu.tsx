import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { type CategoryPickerMenuProps, CategoryRows } from './CategoryPickerMenu';
import { PickerFrame, PickerRows } from './PickerFrame';
import { PickerRow } from './PickerRow';
import { SpaceBoards } from './SpaceBoards';
import { useConvertTaskToCard } from './useConvertTaskToCard';

const FOOTER_OPTIONS = ['confirm'];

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
  const [sectionId, setSectionId] = useState<string | null>(null);
  const sections = useSyncSectionsByBoard(boardId);
  const section = sections.find(({ id }) => id === sectionId);
  const { isConverting, convert } = useConvertTaskToCard(taskId, onClose);

  const openBoard = (id: string | null) => {
    setBoardId(id);
    setSectionId(null);
  };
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
                onSelect={openBoard}
              />
            </PickerRows>
          )}
        />
      </CardMenuTab>
      <CardMenuTab label="sections">
        <CardMenuHeaderTab
          title={title}
          type={isConverting ? 'DEFAULT' : 'BACK'}
          loading={isConverting}
          onClick={isConverting ? undefined : () => openBoard(null)}
        />
        <CardMenuBodyTab
          render={() => (
            <PickerRows takesFocus>
              {sections.map(({ id, name }) => (
                <PickerRow
                  key={id}
                  name={name}
                  selected={id === sectionId}
                  disabled={isConverting}
                  onClick={() => setSectionId(id)}
                />
              ))}
            </PickerRows>
          )}
        />
        <CardMenuButtonsBarFooterTab
          options={FOOTER_OPTIONS}
          disabledOptions={!section || isConverting ? FOOTER_OPTIONS : []}
          renderButton={() => <FormattedMessage id="_.buttons.confirm" />}
          onClick={() => section && void convert(section)}
        />
      </CardMenuTab>
    </PickerFrame>
  );
}
