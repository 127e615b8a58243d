import { useAtomValue } from 'jotai';
import { type CSSProperties, type MouseEvent, memo, type ReactNode, useId, useRef } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { useI18n } from '../../../i18n/useI18n';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { useIsCardSelected } from '../../data/cardSelection/useIsCardSelected';
import type { DuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { spaceSelectors } from '../../data/workspaces/spaceSelectors';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { classNames } from '../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME, hasIgnoreAncenster } from '../../kit/utils/clickIgnore';
import { TaskItemCheckbox } from '../checkbox/TaskItemCheckbox';
import { CardTagsList_connector } from './CardTagsList_connector';
import { CardTileTitle } from './CardTileTitle';
import { getCardHTMLElementId } from './getCardHTMLElementId';
import { CardIndicators } from './indicators/CardIndicators';
import { CardIndicatorsCompact } from './indicators/CardIndicatorsCompact';
import { isFromTile, useCardPopups } from './useCardPopups';
import { useCheckCard } from './useCheckCard';
import { useCheckOrSelectCard } from './useCheckOrSelectCard';
import './Card.css';

export interface CardSelectOptions {
  /** Whether to open the card with its chat showing. */
  readonly activity: boolean;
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
  /** Whether the view shows the compact card on its due day, so that the card needs only the time. */
  isOnDueDay?: boolean | undefined;
  /** Names the card's board and section, for views that mix the cards of several boards. */
  breadcrumbs?: { readonly detailed: ReactNode; readonly compact: ReactNode } | undefined;
  /** Whether the title of a checked card is struck out. Views in which every card is done pass false. */
  isDoneStruckOut?: boolean | undefined;
  /** The name of the view, for analytics. */
  analyticsSource?: string | undefined;
  onSelect?: ((cardId: string, options: CardSelectOptions) => void) | undefined;
  updatePosition?: ((cardId: string, position: 'top') => void) | undefined;
  duplicateCard?: DuplicateCard | undefined;
}

/**
 * The tile of a card. Hundreds of them mount while a board scrolls, so whatever is needed only after a click
 * belongs in `CardPopups`. The tile is memoized: pass callbacks and objects with a stable identity.
 */
export const Card = memo(function Card({
  model,
  boardId,
  customViewId,
  isEditable = false,
  showCardMenu = false,
  isDragging = false,
  isDragOverlay = false,
  isTabStop = true,
  layout = 'default',
  className,
  style,
  possibleTags = EMPTY,
  isOnDueDay,
  breadcrumbs,
  isDoneStruckOut = true,
  analyticsSource,
  onSelect,
  updatePosition,
  duplicateCard,
}: CardProps) {
  const { id, name, isChecked, tags, owners } = model;
  const { formatMessage } = useI18n();
  const space = useAtomValue(spaceSelectors.byBoardId(boardId));
  const isSelected = useIsCardSelected(id);
  const check = useCheckCard(id, analyticsSource);
  const checkOrSelect = useCheckOrSelectCard(id, check);
  const isCompact = layout === 'compact';
  const isCustomView = customViewId !== undefined;
  const hasMenu = showCardMenu && !isDragOverlay;
  const tabIndex = isTabStop ? undefined : -1;

  const title = useRef<HTMLButtonElement>(null);
  const placeId = useId();
  const detailsId = useId();
  const openActivity = useStableCallback(() =>
    onSelect?.(id, { activity: true, boardId: customViewId ?? boardId, isCustomView }),
  );
  const { popup, setPopup, assignButton, menuButton, toggleMenu, openMenuAtPointer, popups } = useCardPopups({
    card: model,
    boardId,
    isEditable,
    isDragging,
    title,
    openActivity,
    updateChecked: check,
    moveToTop: updatePosition && (() => updatePosition(id, 'top')),
    duplicateCard,
  });
  const isAssigning = popup?.type === 'assignPopover';
  const handleClick = (event: MouseEvent) => {
    if (!isFromTile(event) || hasIgnoreAncenster(event.target)) return;
    onSelect?.(id, { activity: false, shiftKey: event.shiftKey, boardId, isCustomView });
  };

  const indicatorProps = { model, isEditable, disabled: isDragging, tabIndex, openActivity };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the tile only enlarges the title button.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard.
    <div
      id={isDragOverlay ? undefined : getCardHTMLElementId(id)}
      className={classNames(
        'Card',
        isCompact && 'Card--compact',
        isSelected && 'Card--isSelected',
        isDragging && 'Card--isDragging',
        isDragOverlay && 'Card--isDragOverlay',
        popup && 'Card--hasPopup',
        className,
      )}
      style={style}
      onClick={handleClick}
      onContextMenu={hasMenu ? openMenuAtPointer : undefined}
    >
      {!isCompact && breadcrumbs && (
        <div id={placeId} className="Card__breadcrumbs">
          {breadcrumbs.detailed}
        </div>
      )}
      <div className="Card__head">
        {space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere && (
          <span
            className={classNames(
              'Card__checkbox',
              !isEditable && 'Card__checkbox--isReadOnly',
              CARD_CLICK_IGNORE_CLASSNAME,
            )}
          >
            <TaskItemCheckbox
              theme="secondary"
              size={isCompact ? 'small' : 'default'}
              checked={isChecked}
              disabled={!isEditable}
              tabIndex={tabIndex}
              onClick={checkOrSelect}
            />
          </span>
        )}
        <CardTileTitle
          ref={title}
          name={name}
          isChecked={isChecked && isDoneStruckOut}
          isSelected={isSelected}
          isSingleLine={isCompact}
          tabIndex={tabIndex}
          describedBy={!isCompact && breadcrumbs ? `${placeId} ${detailsId}` : detailsId}
        />
      </div>
      {hasMenu && (
        <div className={`Card__tools ${CARD_CLICK_IGNORE_CLASSNAME}`}>
          <button
            ref={menuButton}
            type="button"
            tabIndex={tabIndex}
            aria-label={formatMessage('_.buttons.more-options')}
            aria-expanded={popup?.type === 'menu'}
            onClick={toggleMenu}
          />
          {isEditable && (owners.length === 0 || isAssigning) && (
            <button
              ref={assignButton}
              type="button"
              className="Card__assign"
              tabIndex={tabIndex}
              aria-label={formatMessage('_.sharing.assign')}
              aria-expanded={isAssigning}
              onClick={() => setPopup(isAssigning ? null : { type: 'assignPopover' })}
            />
          )}
        </div>
      )}
      <div id={detailsId} className="Card__details">
        {!isCompact && possibleTags.some((tag) => tags.includes(tag.id)) && (
          <CardTagsList_connector tagIds={tags} possibleTags={possibleTags} tabIndex={tabIndex} />
        )}
        {isCompact ? (
          <CardIndicatorsCompact
            {...indicatorProps}
            possibleTags={possibleTags}
            breadcrumbs={breadcrumbs?.compact}
            isOnDueDay={isOnDueDay}
          />
        ) : (
          <CardIndicators {...indicatorProps} />
        )}
      </div>
      {popups}
    </div>
  );
});
