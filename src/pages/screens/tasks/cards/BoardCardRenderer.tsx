/*
 * Collects what a card's tile needs besides the card itself: the card's section leads to the
 * board, and the board to its space, tags and edit permission. The values come from atoms, so the
 * tile follows their changes. Without a board nothing is rendered.
 */
import { upperFirst } from 'es-toolkit';
import { useAtomValue } from 'jotai';
import { Users } from 'lucide-react';
import { useMemo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { Card, type CardProps } from '../../../widgets/cards/Card';
import { CardBoardLink } from '../../../widgets/cards/CardBoardLink';

interface BoardCardRendererProps
  extends Pick<CardProps, 'layout' | 'isTabStop' | 'analyticsSource' | 'onSelect'> {
  card: CardRecord;
}

/** A card's tile with a link to its board, for views that mix the cards of several boards. */
export function BoardCardRenderer({ card, ...cardProps }: BoardCardRendererProps) {
  const board = useAtomValue(boardSelectors.bySectionId(card.sectionId));
  // Null stands for an unknown board, so the hooks below can still run in the same order on each
  // render.
  const boardId = board?.id ?? null;
  const boardName = board?.name;
  const spaceName = useAtomValue(spaceSelectors.byBoardId(boardId))?.name;
  const tags = useAtomValue(tagSelectors.byBoardId(boardId));
  const { canUserEditBoard } = useTeamBoardPermissions(board);
  // The default serves only the breadcrumb links. Card gets isTabStop as the caller passed it.
  const { isTabStop = true } = cardProps;

  const breadcrumbs = useMemo(() => {
    // If the space isn't known, the card is still shown, just without a link to its board.
    if (!boardId || !spaceName) return undefined;
    const linkProps = { boardId, isTabStop };
    // The detailed form reads like "Marketing > Plans" for a space named "marketing". Each name
    // sits in its own bdi, so a right-to-left name can't reorder the text around it.
    return {
      detailed: (
        <CardBoardLink {...linkProps}>
          <Users className="u-small-icon" aria-hidden />
          <span className="u-cut">
            <bdi>{upperFirst(spaceName)}</bdi> &gt; <bdi>{boardName}</bdi>
          </span>
        </CardBoardLink>
      ),
      compact: (
        <CardBoardLink {...linkProps}>
          <TooltipSmallInfo text={boardName} position="top">
            <bdi className="u-cut">{boardName}</bdi>
          </TooltipSmallInfo>
        </CardBoardLink>
      ),
    };
  }, [boardId, boardName, spaceName, isTabStop]);

  return (
    boardId && (
      <Card
        {...cardProps}
        model={card}
        boardId={boardId}
        possibleTags={tags}
        isEditable={canUserEditBoard}
        showCardMenu
        breadcrumbs={breadcrumbs}
      />
    )
  );
}
