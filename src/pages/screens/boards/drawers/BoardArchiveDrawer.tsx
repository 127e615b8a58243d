/*
 * Shows the archive drawer with a search field and a switch between cards and sections. The outer
 * component only counts openings and uses the count as a key, while the inner one holds the tab
 * and the search text. The text reaches the chosen list after a delay, and the list does its own
 * loading.
 */
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { SearchField } from '../../../kit/fields/SearchField';
import { useDebounce } from '../../../kit/hooks/useDebounce';
import { Drawer } from '../../../kit/layout/Drawer';
import { TabsNavigationButtonsBar } from '../../../kit/navigation/TabsNavigationButtonsBar';
import { ArchiveDrawerCards } from './ArchiveDrawerCards';
import { ArchiveDrawerSections } from './ArchiveDrawerSections';
import './BoardArchiveDrawer.css';

/**
 * The ids serve as the type of the tab and as the last part of the message ids of the buttons, so
 * a new tab needs a message too.
 */
const TABS = ['cards', 'sections'] as const;
const SEARCH_DELAY = 500;

interface BoardArchiveDrawerProps {
  board: BoardRecord;
  isVisible: boolean;
  close: () => void;
}

/** Lists the board's archived cards or sections. It always opens on the cards, without a search. */
export function BoardArchiveDrawer(props: BoardArchiveDrawerProps) {
  const { isVisible } = props;
  // Opened at first, the count is 0. Closing keeps it at 0, so the same drawer stays mounted while
  // it hides. Opening again makes it 1, and the new key discards the old tab and text.
  const [last, setLast] = useState({ isVisible, openCount: 0 });
  // State is set during rendering here, so this comparison is what keeps it from looping.
  if (isVisible !== last.isVisible) {
    setLast({ isVisible, openCount: isVisible ? last.openCount + 1 : last.openCount });
  }
  return <ArchiveDrawer key={last.openCount} {...props} />;
}

/** A list is loaded anew whenever it is shown. */
function ArchiveDrawer({ board, isVisible, close }: BoardArchiveDrawerProps) {
  const { formatMessage } = useI18n();
  const { canViewArchive } = useTeamBoardPermissions(board);
  const [tab, setTab] = useState<(typeof TABS)[number]>('cards');
  const [text, setText] = useState('');
  const search = useDebounce(text, SEARCH_DELAY);
  // The two lists are different components, so switching tabs unmounts one and mounts the other.
  // The search text lives above them and still applies after the switch.
  const List = tab === 'cards' ? ArchiveDrawerCards : ArchiveDrawerSections;
  return (
    <Drawer
      isVisible={isVisible && canViewArchive}
      close={close}
      closeOnOutsideClick={false}
      closeOnEscape
      title={formatMessage('ArchiveDrawer.title')}
      stickyHeader={
        <div className="BoardArchiveDrawer__header">
          <SearchField
            autoFocus
            placeholder={formatMessage('ArchiveDrawer.search.placeholder')}
            value={text}
            onChange={setText}
          />
          <TabsNavigationButtonsBar
            theme="switch"
            label={formatMessage('_.show')}
            ids={TABS}
            activeId={tab}
            renderButton={(id) => formatMessage(`ArchiveDrawer.tabs.${id}`)}
            onSelect={setTab}
          />
        </div>
      }
    >
      <List board={board} search={search} />
    </Drawer>
  );
}
