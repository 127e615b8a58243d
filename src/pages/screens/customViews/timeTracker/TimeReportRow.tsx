/*
 * Draws one row of the time report from an object that carries its key, its seconds and the data
 * of its kind. A switch on the kind decides which cells to fill, and the kinds share one layout of
 * first cell, second cell, time and an optional end control. Rows of kind `card` and `task` wrap
 * that layout to add the card's name, an optional checkbox and a click that selects the card.
 * Clicks bubble from the controls to the row, so the end buttons stop their event before they act.
 * Folding is not stored here: a row only hands its key to the parent.
 */
import { ChevronDown, Pencil } from 'lucide-react';
import { memo, type ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import type { CustomViewCardEntry, CustomViewMember } from '../../../data/customViews/CustomViewGroup';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { classNames } from '../../../kit/utils/classNames';
import { BoardEmoji } from '../../../widgets/boardIcon/BoardName';
import { useCheckCard } from '../../../widgets/cards/useCheckCard';
import { TaskItemCheckbox } from '../../../widgets/checkbox/TaskItemCheckbox';
import { TeamMemberAvatars } from '../../../widgets/members/TeamMemberAvatars';
import { DurationFormat } from '../../../widgets/timeTracking/DurationFormat';
import { useOpenTimesheet } from '../../../widgets/timeTracking/useOpenTimesheet';
import { useSelectCustomViewCard } from '../useSelectCustomViewCard';
import type { TimeReportRow as Row } from './timeReportRows';
import './TimeReportRow.css';

interface TimeReportRowProps {
  row: Row;
  /** Folds or unfolds the row with this key. */
  onToggle: (key: string) => void;
}

/**
 * Memoized, so a parent's render reaches a row only if `row` or `onToggle` is a new reference. A
 * parent that creates `onToggle` anew on each render loses this.
 */
export const TimeReportRow = memo(function TimeReportRow({ row, onToggle }: TimeReportRowProps) {
  const layout = { type: row.type, time: <DurationFormat seconds={row.seconds} /> };
  const toggle = () => onToggle(row.key);
  // Needed by person rows only, but called before the switch because hooks must run in the same
  // order on every render.
  const getMemberName = useMemberName();
  switch (row.type) {
    case 'person':
      return (
        <Cells
          {...layout}
          first={<Person member={row.member} />}
          end={<ToggleButton isExpanded={row.isExpanded} name={getMemberName(row.member)} onClick={toggle} />}
          onClick={toggle}
        />
      );
    case 'board':
      // Neither a click handler nor an end control: the rows of a board group cannot be folded as
      // a whole.
      return <Cells {...layout} first={<Board board={row.board} />} />;
    case 'card':
      // The group is already a person, so the second cell names the board. A group without a
      // member passes an undefined `personId`.
      return (
        <CardCells
          {...layout}
          entry={row.entry}
          second={<Board board={row.entry.board} />}
          end={<EditButton card={row.entry.card} personId={row.member?.publicUserId} />}
        />
      );
    case 'task':
      // A click on the row selects the card, so only the end button folds it. The avatars go away
      // when the row is unfolded, since member rows then name the same people one by one.
      return (
        <CardCells
          {...layout}
          entry={row.entry}
          second={!row.isExpanded && <TeamMemberAvatars members={row.members} />}
          end={<ToggleButton isExpanded={row.isExpanded} name={row.entry.card.name} onClick={toggle} />}
        />
      );
    case 'member':
      // The first cell stays empty, which puts the person in the cell where the folded task row
      // has its avatars.
      return (
        <Cells
          {...layout}
          second={<Person member={row.member} />}
          end={<EditButton card={row.entry.card} personId={row.member.publicUserId} />}
        />
      );
  }
});

interface CellsProps {
  type: Row['type'];
  first?: ReactNode;
  second?: ReactNode;
  time: ReactNode;
  end?: ReactNode;
  isChecked?: boolean | undefined;
  /** The card of a row with a checkbox. */
  cardId?: string | undefined;
  /** What a click anywhere in the row does. A control in the row must do the same for the keyboard. */
  onClick?: (() => void) | undefined;
}

/**
 * Both cells are rendered even when empty, so the time is the third child in every kind of row.
 */
function Cells({ type, first, second, time, end, isChecked = false, cardId, onClick }: CellsProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the row only enlarges its button.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button handles the keyboard.
    <div
      className={classNames(
        'TimeReportRow',
        `TimeReportRow--${type}`,
        isChecked && 'TimeReportRow--isChecked',
        onClick && 'TimeReportRow--isClickable',
      )}
      data-item-id={cardId}
      onClick={onClick}
    >
      <span className="TimeReportRow__cell">{first}</span>
      <span className="TimeReportRow__cell">{second}</span>
      <span className="TimeReportRow__time">{time}</span>
      {end}
    </div>
  );
}

/** A row that opens its card. */
function CardCells({ entry: { card, board }, ...cells }: CellsProps & { entry: CustomViewCardEntry }) {
  // Until the space is available, the optional chain below gives undefined and the checkbox is
  // left out.
  const space = useSyncQueryModelById('space', board.spaceId);
  // Without this permission the checkbox still shows the card's state, but is disabled.
  const { canEditCards } = useTeamBoardPermissions(board);
  const check = useCheckCard(card.id, 'custom_view', 'card_icon');
  // The name button below needs no handler: its click, which Enter and Space also cause, bubbles
  // to the row and selects the card there.
  const selectCard = useSelectCustomViewCard();
  return (
    <Cells
      {...cells}
      isChecked={card.isChecked}
      cardId={card.id}
      onClick={() => selectCard(card.id)}
      first={
        <>
          {space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere && (
            <TaskItemCheckbox
              theme="secondary"
              size="small"
              checked={card.isChecked}
              disabled={!canEditCards}
              onClick={check}
            />
          )}
          <button
            type="button"
            className="TimeReportRow__name u-cut"
            dir="auto"
            data-private="lipsum"
            data-row-focus
          >
            {card.name}
          </button>
        </>
      }
    />
  );
}

/**
 * `bdi` isolates the direction of the name, so a right-to-left name does not reorder the text
 * around it.
 */
function Board({ board }: { board: CustomViewCardEntry['board'] }) {
  return (
    <>
      <BoardEmoji board={board} />
      <bdi className="u-cut" data-private="lipsum">
        {board.name}
      </bdi>
    </>
  );
}

/**
 * Uses `||`, not `??`, so that an empty name falls through to the email, and an empty email to the
 * text for inactive users. A null member gets that text too.
 */
function useMemberName(): (member: CustomViewMember | null) => string {
  const { formatMessage } = useI18n();
  return (member) => member?.name || member?.email || formatMessage('_.inactive-user');
}

/**
 * The avatar is hidden from screen readers because the same name follows as text.
 */
function Person({ member }: { member: CustomViewMember | null }) {
  const name = useMemberName()(member);
  return (
    <>
      <span aria-hidden>
        <SharingAvatar
          name={name}
          imageUrl={member?.profilePicture}
          size={SharingAvatarSize.BOARD_TOOLBAR_BUTTON_SIZE}
        />
      </span>
      <bdi className="u-cut" data-private="lipsum">
        {name}
      </bdi>
    </>
  );
}

interface ToggleButtonProps {
  isExpanded: boolean;
  /** What the row is about. */
  name: string;
  onClick: () => void;
}

function ToggleButton({ isExpanded, name, onClick }: ToggleButtonProps) {
  return (
    <button
      type="button"
      className="TimeReportRow__button"
      aria-label={name}
      aria-expanded={isExpanded}
      onClick={(event) => {
        // A person row has the same handler as this button, so a bubbling click would toggle twice
        // and change nothing. In a task row it would also select the card.
        event.stopPropagation();
        onClick();
      }}
    >
      <ChevronDown aria-hidden />
    </button>
  );
}

interface EditButtonProps {
  card: CardRecord;
  /** Whose time the row shows. */
  personId: string | undefined;
}

/** Opens the card's timesheet. */
function EditButton({ card, personId }: EditButtonProps) {
  const { formatMessage } = useI18n();
  const openTimesheet = useOpenTimesheet();
  // The card's name is added to the label below, so that the edit buttons of different cards can
  // be told apart by ear.
  const label = formatMessage('CardEditPane.time-sheet');
  return (
    <button
      type="button"
      className="TimeReportRow__button"
      aria-label={`${label}: ${card.name}`}
      onClick={(event) => {
        // Keeps the click from also selecting the card when the button sits in a card row.
        event.stopPropagation();
        // `currentTarget` is the button even if the click lands on the icon. It has to be read
        // during the event, as it is null afterwards.
        void openTimesheet(card.id, event.currentTarget, personId);
      }}
    >
      <Pencil className="u-small-icon" aria-hidden />
    </button>
  );
}
