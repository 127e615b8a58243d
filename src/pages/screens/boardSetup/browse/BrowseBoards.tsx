import { useLayoutEffect, useMemo, useState } from 'react';
import { stringSearch } from '../../../../base/stringSearch';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import { isBoardRecord } from '../../../../model/records/BoardRecord';
import { LoadFailure } from '../../../data/rest/LoadFailure';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { CtaButton } from '../../../kit/buttons/CtaButton';
import { FixedHeightList } from '../../../kit/lists/FixedHeightList';
import { useBackdropModalClose, useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import { ListMessage } from '../../../kit/placeholders/ListMessage';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { classNames } from '../../../kit/utils/classNames';
import { BrowseBoardItem, BrowseGroceryBoardItem } from './BrowseBoardItem';
import type { WorkspaceBoards } from './BrowseBoardsConnector';
import { DynamicSearchField } from './DynamicSearchField';
import './BrowseBoards.css';

const ROW_HEIGHT = 60;

interface BrowseBoardsProps extends WorkspaceBoards {
  spaceType: WorkspaceTypeT;
  canUserCreateBoard: boolean;
  onCreateBoard: () => void;
}

/** The content of the dialog in which the user joins and leaves the boards of a workspace. */
export function BrowseBoards({
  spaceType,
  boards,
  groceryBoards,
  fetch,
  fetching,
  fetchError,
  canUserCreateBoard,
  onCreateBoard,
}: BrowseBoardsProps) {
  const { formatMessage } = useI18n();
  const headerId = useBackdropModalHeaderId();
  const close = useBackdropModalClose();
  const [searchText, setSearchText] = useState('');
  const [goneIds, setGoneIds] = useState<readonly string[]>([]);
  const [isScrolled, setIsScrolled] = useState(false);

  // Starting before the first paint keeps "No board was found" from flashing.
  useLayoutEffect(() => void fetch(), [fetch]);

  const all = useMemo(
    () =>
      [...boards, ...groceryBoards]
        .filter(({ id }) => !goneIds.includes(id))
        .sort(Positioning2.comparePositionProperty),
    [boards, groceryBoards, goneIds],
  );
  const found = stringSearch(searchText.trim(), all, 'name');
  const hide = (id: string) => setGoneIds((ids) => [...ids, id]);

  function renderBody() {
    if (fetchError) {
      return (
        <LoadFailure onRetry={() => void fetch()}>
          <RequestErrorMessage error={fetchError.cause} />
        </LoadFailure>
      );
    }
    if (fetching || found.length === 0) {
      const id = all.length > 0 ? 'BrowseBoards.messages.not-found' : 'BrowseBoards.messages.no-board';
      return <ListMessage>{fetching ? <LoadingSpinnerIcon size="medium" /> : formatMessage(id)}</ListMessage>;
    }
    return (
      <FixedHeightList
        className="BrowseBoards__list"
        items={found}
        rowHeight={ROW_HEIGHT}
        getKey={({ id }) => id}
        onScroll={({ currentTarget }) => setIsScrolled(currentTarget.scrollTop > 0)}
        renderItem={(board) =>
          isBoardRecord(board) ? (
            <BrowseBoardItem
              board={board}
              isFamilyBoard={spaceType === WorkspaceTypeT.Family}
              onGone={() => hide(board.id)}
            />
          ) : (
            <BrowseGroceryBoardItem board={board} onGone={() => hide(board.id)} />
          )
        }
      />
    );
  }

  return (
    <div className="BrowseBoards">
      <div
        className={classNames(
          'BrowseBoards__header',
          isScrolled && found.length > 0 && 'BrowseBoards__header--raised',
        )}
      >
        <div className="BrowseBoards__heading">
          <h2 id={headerId}>{formatMessage('BrowseBoards.title')}</h2>
          <p>{formatMessage('BrowseBoards.subtitle')}</p>
        </div>
        <DynamicSearchField
          placeholder={formatMessage('BrowseBoards.searchBoard.placeholder')}
          onChange={setSearchText}
        />
        <span className="BrowseBoards__divider" />
        <CtaButton disabled={!canUserCreateBoard} onClick={() => onCreateBoard()}>
          {formatMessage('_.buttons.create-new-board')}
        </CtaButton>
        {close && <CloseButton onClick={() => close()} />}
      </div>
      {renderBody()}
    </div>
  );
}
