import { useAtomValue } from 'jotai';
import { type CSSProperties, type MouseEvent, memo, type ReactNode, useRef } from 'react';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import type { DuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { spaceSelectors } from '../../data/workspaces/spaceSelectors';
import { classNames } from '../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME, hasIgnoreAncenster } from '../../kit/utils/clickIgnore';
import { useCardPopups } from '../cards/useCardPopups';
import { useCheckCard } from '../cards/useCheckCard';
import { TaskItemCheckbox } from '../checkbox/TaskItemCheckbox';
import './CardBar.css';

export type OpenCard = (cardId: string, options?: { activity?: boolean }) => void;

/** What all cards of a calendar or timeline have in common. Keep the object's identity stable. */
export interface CardBarSettings {
  readonly boardId: string;
  readonly isEditable: boolean;
  /** All tags of the board, in display order. */
  readonly possibleTags: readonly TeamsTagRecord[];
  /** The name of the view, for analytics. */
  readonly analyticsSource: string;
  readonly openCard: OpenCard;
  readonly duplicateCard: DuplicateCard | undefined;
}

interface CardBarProps {
  card: CardRecord;
  settings: CardBarSettings;
  hasCheckbox?: boolean | undefined;
  /** Lets the title of a short bar run on beyond its end, where the view leaves that space free. */
  canTitleRunOn?: boolean | undefined;
  /**
   * Keeps the title in view while the bar scrolls. An ancestor must define the view timeline `--TimelineBar`:
   * without it, the animation would be over from the start, and hide the title.
   */
  isInTimeline?: boolean | undefined;
  tabIndex?: number | undefined;
  'aria-description'?: string | undefined;
  /** Shown after the title if there is enough room, such as the assignees. */
  end?: ReactNode;
  /** Lies over the bar. A click or right click on it counts as one on the bar. */
  overlay?: ReactNode;
}

/** A card on a single line, in the colour of its first tag. */
export const CardBar = memo(function CardBar({
  card,
  settings,
  hasCheckbox = false,
  canTitleRunOn = false,
  isInTimeline = false,
  tabIndex,
  'aria-description': description,
  end,
  overlay,
}: CardBarProps) {
  const { id, name, isChecked, tags } = card;
  const { boardId, isEditable, possibleTags, analyticsSource, openCard, duplicateCard } = settings;
  const space = useAtomValue(spaceSelectors.byBoardId(boardId));
  const check = useCheckCard(id, analyticsSource);
  const title = useRef<HTMLButtonElement>(null);
  const { popup, openMenuAtPointer, popups } = useCardPopups({
    card,
    boardId,
    isEditable,
    isDragging: false,
    title,
    openActivity: () => openCard(id, { activity: true }),
    updateChecked: check,
    duplicateCard,
  });
  const open = (event: MouseEvent) => {
    const isInside = event.currentTarget.contains(event.target as Node);
    if (isInside && !hasIgnoreAncenster(event.target)) openCard(id);
  };
  const color = possibleTags.find((tag) => tags.includes(tag.id))?.color;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the bar only enlarges the title button.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard.
    <div
      className={classNames(
        'CardBar',
        canTitleRunOn && 'CardBar--canTitleRunOn',
        isInTimeline && 'CardBar--isInTimeline',
        isChecked && 'CardBar--isChecked',
        popup && 'CardBar--hasPopup',
      )}
      style={color ? ({ '--label': color } as CSSProperties) : undefined}
      onClick={open}
      onContextMenu={openMenuAtPointer}
    >
      {hasCheckbox && space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere && (
        <span className={`CardBar__checkbox ${CARD_CLICK_IGNORE_CLASSNAME}`}>
          <TaskItemCheckbox
            size="mini"
            checked={isChecked}
            disabled={!isEditable}
            tabIndex={tabIndex}
            onClick={check}
          />
        </span>
      )}
      <span className="CardBar__titleFrame">
        <button
          ref={title}
          type="button"
          className="CardBar__title u-cut"
          dir="auto"
          data-private="lipsum"
          data-row-focus
          tabIndex={tabIndex}
          aria-description={description}
        >
          {name}
        </button>
      </span>
      {end && <span className="CardBar__end">{end}</span>}
      {overlay}
      {popups}
    </div>
  );
});
