/*
 * Lists the board's archived cards that match the search, and lets the user preview, restore or
 * delete them. The rows come from `useArchiveList`, and two pieces of state decide what lies over
 * them: the id of the card awaiting confirmation and the item being previewed. Restoring takes the
 * same path from a row's menu and from the preview, while deleting first has to pass the
 * confirmation.
 */
import { ArchiveRestore, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { type ArchivedCardItem, useArchivedCardsApi } from '../../../data/boards/useArchiveApi';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ArchivedBoardContext } from '../../../widgets/assignees/ArchivedBoardContext';
import { ArchivedCard } from './ArchivedCard';
import { ArchiveItem } from './ArchiveItem';
import { ArchiveRows } from './ArchiveRows';
import { useArchiveList } from './useArchiveList';

const previewModule = new LazyModule(() => import('./ArchivedCardPreview'));

export function ArchiveDrawerCards({ board, search }: { board: BoardRecord; search: string }) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const { canArchiveCards, canDeleteCards } = useTeamBoardPermissions(board);
  // A restored card needs a section to appear in, so with none on the board `restore` shows a
  // message and sends nothing.
  const hasSections = useSyncSectionsByBoard(board.id).length > 0;
  const list = useArchiveList(useArchivedCardsApi(), board.id, search);
  // The id is held rather than the item, because every render looks it up in `list.data` and drops
  // it once the card is gone from there.
  const [idToDelete, setIdToDelete] = useState<string | null>(null);
  // Another member has restored it meanwhile.
  if (idToDelete !== null && !list.data.some(({ id }) => id === idToDelete)) setIdToDelete(null);
  // The whole item is held, not its id, so the preview keeps its card and content after a restore
  // has taken the item out of the list.
  const [openItem, setOpenItem] = useState<ArchivedCardItem | null>(null);
  const preview = useLazyModule(previewModule, openItem !== null);

  const restore = (id: string) => {
    if (hasSections) list.restore(id);
    else toasts.set(briefNotification('ACTION', formatMessage('_.archive.missingSection')));
  };
  // A click on the tile and `openActivity` of its content both open the same preview.
  const renderCard = (item: ArchivedCardItem) => (
    <ArchiveItem
      isProcessing={list.processingIds.includes(item.id)}
      onClick={() => setOpenItem(item)}
      actions={[
        {
          text: formatMessage('_.archive.bringBackToBoard'),
          icon: <ArchiveRestore aria-hidden />,
          isAllowed: canArchiveCards,
          run: () => restore(item.id),
        },
        {
          text: formatMessage('_.buttons.delete'),
          icon: <Trash2 aria-hidden />,
          isAllowed: canDeleteCards,
          run: () => setIdToDelete(item.id),
        },
      ]}
    >
      <ArchivedCard model={item.card} boardId={board.id} openActivity={() => setOpenItem(item)} />
    </ArchiveItem>
  );
  return (
    <ArchivedBoardContext value={board.id}>
      <ArchiveRows list={list} noMatchesText="ArchiveDrawerCards.noCards" renderItem={renderCard} />
      <ConfirmModal
        isVisible={idToDelete !== null}
        headerElement={formatMessage('ArchiveDrawerCards.confirmDelete.title')}
        mainElement={formatMessage('ArchiveDrawerCards.confirmDelete.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.yes')}
        onDecline={() => setIdToDelete(null)}
        onAccept={() => {
          // Clearing the state closes the dialog at once. The handler still sees the `idToDelete`
          // of its own render, so the next line removes the right card even though the state is
          // already null.
          setIdToDelete(null);
          if (idToDelete) list.remove(idToDelete);
        }}
      />
      <BackdropModal isVisible={!!openItem && !!preview} onClose={() => setOpenItem(null)}>
        {openItem && preview && (
          <preview.ArchivedCardPreview
            boardId={board.id}
            card={openItem.card}
            content={openItem.content}
            isRestoring={list.processingIds.includes(openItem.id)}
            onRestore={canArchiveCards ? () => restore(openItem.id) : undefined}
            onClose={() => setOpenItem(null)}
          />
        )}
      </BackdropModal>
    </ArchivedBoardContext>
  );
}
