/*
 * Shows a card's tags in one of two forms and animates between them when isExpanded changes. A
 * click only reports the wanted state through onExpandChange. Once the new value comes back as a
 * prop, it differs from shown, so both lists are rendered, the chips morph from one to the other,
 * and shown catches up, which removes the old list.
 */
import { type MouseEvent, useLayoutEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useMorphAnimation } from '../../kit/animation/useMorphAnimation';
import { TagItem } from '../../kit/chips/TagItem';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import './CardTagsListConnected.css';

type Tag = Pick<TeamsTagRecord, 'id' | 'name' | 'color'>;

export interface CardTagsListProps {
  tagIds: readonly string[];
  /** All tags of the board, in display order. */
  possibleTags: readonly Tag[];
  tabIndex?: number | undefined;
}

interface CardTagsListConnectedProps extends CardTagsListProps {
  isExpanded?: boolean | undefined;
  onExpandChange: (isExpanded: boolean) => void;
}

/** Shows a card's tags as coloured dots or as named pills. Clicking a tag toggles between the two. */
export function CardTagsListConnected({
  tagIds,
  possibleTags,
  tabIndex,
  isExpanded = false,
  onExpandChange,
}: CardTagsListConnectedProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { morph, itemClassName } = useMorphAnimation();
  const root = useRef<HTMLDivElement>(null);
  const [shown, setShown] = useState(isExpanded);
  const isAnimating = shown !== isExpanded;
  // Filtering the board's tags gives display order and drops unknown IDs. With possible tags t0,
  // t1, t2, a card with t2, t0 and an unknown ID shows t0, then t2.
  const tags = possibleTags.filter(({ id }) => tagIds.includes(id));

  const animateTo = useStableCallback(async (toExpanded: boolean) => {
    analytics?.track(toExpanded ? 'tag_expand_tapped' : 'tag_collapse_tapped');
    // The order matches the render below, where the list for shown comes first and the one for
    // isExpanded second.
    const [from, to] = (root.current?.children ?? []) as Iterable<HTMLElement>;
    const getChips = (list?: HTMLElement) => [...(list?.querySelectorAll<HTMLElement>('button') ?? [])];
    const focused = getChips(from).indexOf(document.activeElement as HTMLElement);
    // If no chip had the focus, the index is -1, the lookup gives undefined and the focus stays
    // where it is.
    getChips(to)[focused]?.focus();
    if (tags.length > 0) await morph(from, getChips(from), to, getChips(to));
    setShown(toExpanded);
  });
  // A layout effect runs when both lists are in the DOM but not yet painted, so the morph can
  // measure them first.
  useLayoutEffect(() => {
    if (isAnimating) void animateTo(isExpanded);
  }, [isAnimating, isExpanded, animateTo]);

  const handleClick = (event: MouseEvent) => {
    // Without this, the click would bubble up to the tile's own click handler.
    event.stopPropagation();
    if (!isAnimating) onExpandChange(!isExpanded);
  };
  // The key ties a list to its form, not its position. When [false, true] shrinks to [true], the
  // expanded list keeps its DOM nodes and thus the focus.
  const renderList = (hasNames: boolean) => (
    <TooltipSmallInfo.Group
      key={String(hasNames)}
      className="CardTagsListConnected__list"
      isActive={!hasNames && !isAnimating}
    >
      {tags.map((tag) => (
        <TooltipSmallInfo.GroupItem
          key={tag.id}
          className={`CardTagsListConnected__tag ${itemClassName}`}
          text={tag.name || `(${formatMessage('_.noTitle')})`}
          tabIndex={tabIndex}
          aria-expanded={hasNames}
          onClickNative={handleClick}
        >
          <TagItem
            tag={hasNames ? tag : { ...tag, name: '' }}
            size="sm"
            shape={hasNames ? 'pill' : 'circle'}
          />
        </TooltipSmallInfo.GroupItem>
      ))}
    </TooltipSmallInfo.Group>
  );
  return (
    <div ref={root} className="CardTagsListConnected">
      {(isAnimating ? [shown, isExpanded] : [shown]).map(renderList)}
    </div>
  );
}
