/*
 * Shows the dialogs that change a card's dates, assignees, tags or archive state, driven by one
 * request that names the card and the dialog. The card, its section and its board are looked up in
 * the store, and the request is closed once the card is no longer active or editable. The last
 * request outlives the current one, so the dialogs still have a card while they disappear. After
 * the user closes a dialog, the card's tile gets the focus if nothing else holds it.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { useSyncUpdateCardDates } from '../../data/cards/useSyncUpdateCardDates';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useNow2 } from '../../kit/hooks/useNow2';
import { LayerContext } from '../../kit/overlays/Portal';
import { CardAssigneeManagerModal } from '../assignees/CardAssigneeManagerModal';
import { TeamsTagsTooltipModal } from '../boardTags/TeamsTagsTooltipModal';
import { CardDueDateModal } from '../cardDates/CardDueDateModal';
import { useCardDates } from '../cardDates/useCardDates';
import { CardArchiveModal } from './CardArchiveModal';
import type { CardDialog, CardDialogRequest } from './cardDialogAtom';

interface CardDialogsProps {
  request: CardDialogRequest | null;
  onClose: () => void;
}

/** The dialogs in which the items of a card's menu change the card. */
export function CardDialogs({ request, onClose }: CardDialogsProps) {
  /** A dialog still shows its card while it disappears. */
  const [lastRequest, setLastRequest] = useState(request);
  // Setting state during render makes React render again at once with the new request. The
  // comparison ends that loop, and a null request leaves the previous one in place.
  if (request && request !== lastRequest) setLastRequest(request);

  const card = useSyncQueryModelById('card', lastRequest?.cardId ?? null);
  const section = useSyncQueryModelById('section', card?.sectionId ?? null);
  const board = useSyncQueryModelById('board', section?.boardId ?? null);
  const { canEditCards } = useTeamBoardPermissions(board);
  // The cards of an archived section stay active until the next sync.
  const isActive = card?.status === CardStatus.ACTIVE && section?.status === SectionStatus.ACTIVE;
  const isUsable = isActive && canEditCards;
  // This calls onClose directly instead of close, so isClosedByUser stays false and the layout
  // effect below leaves the focus alone.
  useEffect(() => {
    if (request && !isUsable) onClose();
  }, [request, isUsable, onClose]);

  const isClosedByUser = useRef(false);
  const close = () => {
    isClosedByUser.current = true;
    // flushSync makes the parent's update and the layout effect below run before the flag is
    // reset. With a batched update, the effect would run later, read false and leave the focus on
    // the body.
    flushSync(onClose);
    isClosedByUser.current = false;
  };
  useLayoutEffect(() => {
    // If the card was moved meanwhile, its tile is a new element, to which the dialog can't return the focus.
    if (request || !isClosedByUser.current || document.activeElement !== document.body) return;
    // Escaping keeps the selector valid when the ID contains a quote or a backslash.
    const tile = `main [data-item-id="${CSS.escape(lastRequest?.cardId ?? '')}"]`;
    document.querySelector<HTMLElement>(`${tile} [data-row-focus]`)?.focus({ preventScroll: true });
  }, [request, lastRequest]);

  if (!card || !board) return null;
  return (
    <LayerContext value={lastRequest?.layer ?? null}>
      <Dialogs
        card={card}
        boardId={board.id}
        shown={isUsable && request ? request.dialog : null}
        onClose={close}
      />
    </LayerContext>
  );
}

interface DialogsProps {
  card: CardRecord;
  boardId: string;
  shown: CardDialog | null;
  onClose: () => void;
}

function Dialogs({ card, boardId, shown: requested, onClose }: DialogsProps) {
  /** A dialog that is open when it mounts wouldn't hold the keys that are pressed while its picker loads. */
  const [isMounted, setIsMounted] = useState(false);
  // The first render shows nothing, and this layout effect triggers a second one before the
  // browser paints. A request for 'tags' thus reaches its modal as isVisible false, then true.
  useLayoutEffect(() => setIsMounted(true), []);
  const shown = isMounted ? requested : null;
  const now = useNow2();
  const dates = useCardDates(card);
  const updateDates = useSyncUpdateCardDates();
  return (
    <>
      <CardDueDateModal
        {...dates}
        isVisible={shown === 'dates'}
        showDuration
        now={now}
        boardId={boardId}
        defaultSectionId={card.sectionId}
        onChange={(changed) => updateDates(card.id, changed)}
        onClose={onClose}
      />
      <CardAssigneeManagerModal
        isVisible={shown === 'assign'}
        boardId={boardId}
        card={card}
        onClose={onClose}
      />
      <TeamsTagsTooltipModal
        isVisible={shown === 'tags'}
        boardId={boardId}
        card={card}
        isEditable
        onClose={onClose}
      />
      <CardArchiveModal card={card} isVisible={shown === 'archive'} onClose={onClose} />
    </>
  );
}
