import { ArchiveRestore, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useArchivedCardsApi } from '../../../data/boards/useArchiveApi';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ArchivedCard } from './ArchivedCard';
import { ArchiveItem } from './ArchiveItem';
import { ArchiveRows } from './ArchiveRows';
import { useArchiveList } from './useArchiveList';

const previewModule = new LazyModule(() => import('./ArchivedCardPreview'));

export function ArchiveDrawerCards({ board, search }: { board: BoardRecord; search: string }) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const { canArchiveCards, canDeleteCards } = useTeamBoardPermissions(board);
  const hasSections = useSyncSectionsByBoard(board.id).length > 0;
  const list = useArchiveList(useArchivedCardsApi(), board.id, search);
  const [idToDelete, setIdToDelete] = useState<string | null>(null);
  const [openCard, setOpenCard] = useState<CardRecord | null>(null);
  const preview = useLazyModule(previewModule, openCard !== null);

  const restore = (id: string) => {
    if (hasSections) list.restore(id);
    else toasts.set(briefNotification('ACTION', formatMessage('_.archive.missingSection')));
  };
  const renderCard = (card: CardRecord) => (
    <ArchiveItem
      isProcessing={list.processingIds.includes(card.id)}
      onClick={() => setOpenCard(card)}
      actions={[
        {
          text: formatMessage('_.archive.bringBackToBoard'),
          icon: <ArchiveRestore aria-hidden />,
          isAllowed: canArchiveCards,
          run: () => restore(card.id),
        },
        {
          text: formatMessage('_.buttons.delete'),
          icon: <Trash2 aria-hidden />,
          isAllowed: canDeleteCards,
          run: () => setIdToDelete(card.id),
        },
      ]}
    >
      <ArchivedCard model={card} boardId={board.id} openActivity={() => setOpenCard(card)} />
    </ArchiveItem>
  );
  return (
    <>
      <ArchiveRows list={list} noMatchesText="ArchiveDrawerCards.noCards" renderItem={renderCard} />
      <ConfirmModal
        isVisible={idToDelete !== null}
        headerElement={formatMessage('ArchiveDrawerCards.confirmDelete.title')}
        mainElement={formatMessage('ArchiveDrawerCards.confirmDelete.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.yes')}
        onDecline={() => setIdToDelete(null)}
        onAccept={() => {
          setIdToDelete(null);
          if (idToDelete) list.remove(idToDelete);
        }}
      />
      <BackdropModal isVisible={!!openCard && !!preview} onClose={() => setOpenCard(null)}>
        {openCard && preview && (
          <preview.ArchivedCardPreview
            boardId={board.id}
            card={openCard}
            isRestoring={list.processingIds.includes(openCard.id)}
            onRestore={canArchiveCards ? () => restore(openCard.id) : undefined}
            onClose={() => setOpenCard(null)}
          />
        )}
      </BackdropModal>
    </>
  );
}
