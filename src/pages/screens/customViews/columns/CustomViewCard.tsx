/*
 * Adapts an entry of a custom view, which is a card with its board and section, to the general
 * card tile. Since a view can mix cards of several boards, the tags and the link are taken from
 * the entry's own board.
 */
import { useAtomValue } from 'jotai';
import { Users } from 'lucide-react';
import { useMemo } from 'react';
import type { CustomViewCardEntry } from '../../../data/customViews/CustomViewGroup';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { Card, type CardProps } from '../../../widgets/cards/Card';
import { CardBoardLink } from '../../../widgets/cards/CardBoardLink';

interface CustomViewCardProps
  extends Pick<CardProps, 'layout' | 'isTabStop' | 'isDragOverlay' | 'isDoneStruckOut' | 'onSelect'> {
  customViewId: string;
  entry: CustomViewCardEntry;
}

/** A card's tile with a link to its board. The tile itself is read-only: the card is edited in its pane. */
export function CustomViewCard({ customViewId, entry, ...cardProps }: CustomViewCardProps) {
  const { board, section, card } = entry;
  const tags = useAtomValue(tagSelectors.byBoardId(board.id));
  // The default applies just to the links built here. The card receives the property as it was
  // passed, even if undefined.
  const { isTabStop = true } = cardProps;
  // Depends on the names and the ID instead of the records, so a board record that changes in
  // other ways doesn't cause new breadcrumbs. The compact form moves the section's name into a
  // tooltip.
  const breadcrumbs = useMemo(() => {
    const linkProps = { boardId: board.id, isTabStop };
    return {
      detailed: (
        <CardBoardLink {...linkProps}>
          <Users className="u-small-icon" aria-hidden />
          <span className="u-cut">
            <bdi>{board.name}</bdi> &gt; <bdi>{section.name}</bdi>
          </span>
        </CardBoardLink>
      ),
      compact: (
        <CardBoardLink {...linkProps}>
          <TooltipSmallInfo text={section.name} position="top">
            <bdi className="u-cut">{board.name}</bdi>
          </TooltipSmallInfo>
        </CardBoardLink>
      ),
    };
  }, [board.id, board.name, section.name, isTabStop]);
  return (
    <Card
      {...cardProps}
      className="CustomViewCard"
      model={card}
      boardId={board.id}
      customViewId={customViewId}
      analyticsSource="custom_view"
      possibleTags={tags}
      breadcrumbs={breadcrumbs}
    />
  );
}
