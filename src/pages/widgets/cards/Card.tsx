import { useAtomValue } from 'jotai';
import { type CSSProperties, type MouseEvent, memo, type ReactNode } from 'react';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import type { DuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { spaceSelectors } from '../../data/workspaces/spaceSelectors';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { TaskItemCheckbox } from '../../kit/toggles/TaskItemCheckbox';
import { classNames } from '../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME, hasIgnoreAncestor } from '../../kit/utils/clickIgnore';
import { CardTagsList_connector } from './CardTagsList_connector';
import { getCardHTMLElementId } from './getCardHTMLElementId';
import { useCheckCard } from './useCheckCard';
import './Card.css';

export interface CardSelectOptions {
  readonly activity: boolean;
  /** Set only when the tile itself was clicked, as opposed to a request for the card's chat. */
  readonly shiftKey?: boolean;
  readonly boardId: string;
  readonly isCustomView: boolean;
}

export interface CardProps {
  model: CardRecord;
  boardId: string;
  customViewId?: string | undefined;
  isEditable?: boolean | undefined;
  /** Shows the assign and menu buttons and enables the context menu. */
  showCardMenu?: boolean | undefined;
  /** Shows an empty placeholder while the card is being dragged. */
  isDragging?: boolean | undefined;
  /** Whether this is the copy that follows the pointer during a drag. */
  isDragOverlay?: boolean | undefined;
  /** Only one tile of a column is in the tab order; the arrow keys move between tiles. */
  isTabStop?: boolean | undefined;
  layout?: 'default' | 'compact' | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /** All tags of the board, in display order. */
  possibleTags?: readonly TeamsTagRecord[] | undefined;
  /** Names the card's board and section, for views that mix the cards of several boards. */
  breadcrumbs?: { readonly detailed: ReactNode; readonly compact: ReactNode } | undefined;
  /** The name of the view, for analytics. */
  analyticsSource?: string | undefined;
  onSelect?: ((cardId: string, options: CardSelectOptions) => void) | undefined;
  updatePosition?: ((cardId: string, position: 'top') => void) | undefined;
  duplicateCard?: DuplicateCard | undefined;
}

/** The tile of a card. It is memoized, so pass callbacks and objects with a stable identity. */
export const Card = memo(function Card({
  model,
  boardId,
  customViewId,
  isEditable = false,
  isDragging = false,
  isDragOverlay = false,
  isTabStop = true,
  layout = 'default',
  className,
  style,
  possibleTags,
  breadcrumbs,
  analyticsSource,
  onSelect,
}: CardProps) {
  const { id, name, isChecked, tags } = model;
  const space = useAtomValue(spaceSelectors.byBoardId(boardId));
  const check = useCheckCard(id, analyticsSource);
  const isCompact = layout === 'compact';
  const isCustomView = customViewId !== undefined;
  const tabIndex = isTabStop ? undefined : -1;

  const handleClick = (event: MouseEvent) => {
    if (hasIgnoreAncestor(event.target)) return;
    onSelect?.(id, { activity: true, shiftKey: event.shiftKey, boardId, isCustomView });
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the tile only enlarges the title button.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard.
    <div
      id={isDragOverlay ? undefined : getCardHTMLElementId(id)}
      className={classNames(
        'Card',
        isCompact && 'Card--compact',
        isChecked && 'Card--isChecked',
        isDragging && 'Card--isDragging',
        isDragOverlay && 'Card--isDragOverlay',
        className,
      )}
      style={style}
      onClick={handleClick}
    >
      {!isCompact && breadcrumbs && <div className="Card__breadcrumbs">{breadcrumbs.detailed}</div>}
      <div className="Card__head">
        {space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere && (
          <span className={`Card__checkbox ${CARD_CLICK_IGNORE_CLASSNAME}`} onPointerDown={preventParentDrag}>
            <TaskItemCheckbox
              theme="secondary"
              size={isCompact ? 'small' : 'default'}
              checked={isChecked}
              disabled={!isEditable}
              tabIndex={tabIndex}
              onClick={check}
            />
          </span>
        )}
        <button
          type="button"
          className="Card__title"
          dir="auto"
          data-private="lipsum"
          data-row-focus
          tabIndex={tabIndex}
        >
          {name}
        </button>
      </div>
      {!isCompact && tags.length > 0 && possibleTags && (
        <CardTagsList_connector tagIds={tags} possibleTags={possibleTags} />
      )}
    </div>
  );
});
