/*
 * Lists archived boards grouped by workspace, filters them by a search text and coordinates their
 * restoration. It alone holds the id of the board being restored, and each row reports the start
 * or failure of its request back to it. That id locks the search field and the other rows, and
 * starts the timer of the reload offer. On success the row itself leads the user away, so the id
 * isn't cleared here.
 */
import { Users } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useArchivedBoards } from '../../../data/boards/useArchivedBoards';
import { LoadFailure } from '../../../data/rest/LoadFailure';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { SearchField } from '../../../kit/fields/SearchField';
import { CardMenuSectionTitle } from '../../../kit/menus/cardMenu/CardMenuSectionTitle';
import { Delayed } from '../../../kit/placeholders/Delayed';
import { ListMessage } from '../../../kit/placeholders/ListMessage';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { BoardItemRow } from './BoardItemRow';
import './SettingsMenuWorkspaceArchivedBoards.css';

/** Milliseconds after which the user is offered to reload the page, in case the board doesn't arrive. */
const PATIENCE = 5000;

/** The archived boards of the user's workspaces, with a search and a button to restore each. */
export function SettingsMenuWorkspaceArchivedBoards() {
  const { formatMessage } = useI18n();
  // The hook supplies both the state of the request and the function that filters and groups its
  // result.
  const { isLoading, error, retry, isEmpty, findBySpace } = useArchivedBoards();
  const [search, setSearch] = useState('');
  // Null when nothing is being restored. With boards "a" and "b" and the id "a", both rows get
  // `disabled`, but only "a" gets `isRestoring`, which keeps its button enabled. Since there is
  // one id, only one restoration can be shown at a time. It is also the key of the delayed
  // message, so restoring another board starts the wait of 5000 milliseconds anew.
  const [restoringId, setRestoringId] = useState<string | null>(null);

  // Checked before loading and emptiness, so a failure is never shown as an empty list.
  if (error) {
    return (
      <LoadFailure onRetry={retry}>
        <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />
      </LoadFailure>
    );
  }
  // Covers having no archived boards at all, before any search. A search without matches is
  // handled further down, where the search field stays visible so that the text can be changed.
  if (isLoading || isEmpty) {
    return (
      <ListMessage>
        {isLoading ? (
          <Delayed>
            <LoadingSpinnerIcon />
          </Delayed>
        ) : (
          formatMessage('_.nothingToSee')
        )}
      </ListMessage>
    );
  }
  // Computed again on each render from the current text. No groups means that nothing matched.
  const groups = findBySpace(search);
  return (
    <>
      <SearchField
        className="SettingsMenu__search"
        // The row of the board that is being restored must stay, because it opens the board.
        disabled={restoringId !== null}
        value={search}
        onChange={setSearch}
        placeholder={formatMessage('_.settingsMenu.archivedBoards.searchPlaceholder')}
      />
      {groups.map(({ space, items }) => (
        <section key={space.id}>
          <CardMenuSectionTitle>
            <span className="SettingsMenuWorkspaceArchivedBoards__space">
              <bdi data-private="lipsum">{space.name}</bdi>
              <Users className="u-small-icon" aria-hidden />
            </span>
          </CardMenuSectionTitle>
          {items.map((item) => (
            <BoardItemRow
              key={item.board.id}
              item={item}
              disabled={restoringId !== null}
              isRestoring={restoringId === item.board.id}
              onRestoringChange={(isRestoring) => setRestoringId(isRestoring ? item.board.id : null)}
            />
          ))}
        </section>
      ))}
      {groups.length === 0 && (
        <ListMessage>{formatMessage('_.settingsMenu.archivedBoards.noResults')}</ListMessage>
      )}
      {restoringId !== null && (
        <Delayed key={restoringId} ms={PATIENCE}>
          <div className="SettingsMenuWorkspaceArchivedBoards__late" role="status">
            {formatMessage('_.taking-longer-than-expected-refresh-the-page')}
            <ButtonInlineText onClick={() => location.reload()}>
              {formatMessage('_.buttons.refresh')}
            </ButtonInlineText>
          </div>
        </Delayed>
      )}
    </>
  );
}
