/*
 * Draws one agenda row, choosing a component by the type of its item. The card, task and event
 * versions each work out their own lead, time, title and extras, then hand them to a common frame
 * that deals with opening the item and its context menu. Changes go through the actions from
 * context; without a provider the rows still render, but their actions do nothing. Controls inside
 * a row must stop their click from bubbling if it shouldn't open the item as well.
 */
import { useAtomValue } from 'jotai';
import { Users, X } from 'lucide-react';
import { type CSSProperties, memo, type ReactNode, use } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { IconButton } from '../../../kit/buttons/IconButton';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { classNames } from '../../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { openWebUrl } from '../../../kit/utils/openWebUrl';
import { CalendarItemActionsContext } from '../../../widgets/calendarGrid/items/CalendarItemActions';
import { getJoinUrl, hasEventMenu } from '../../../widgets/calendarGrid/items/eventMenu';
import { CardIndicatorsCompact } from '../../../widgets/cards/indicators/CardIndicatorsCompact';
import { TaskItemCheckbox } from '../../../widgets/checkbox/TaskItemCheckbox';
import { TaskItemIndicatorsCompact } from '../../../widgets/taskRow/TaskItemIndicatorsCompact';
import type { AgendaRow } from './agendaRows';
import './MyCalendarAgendaRow.css';

/**
 * Narrows the nested item while keeping the other fields of the row, so each component below can
 * read its own kind of entity without a cast.
 */
type RowOf<Type extends AgendaRow['item']['type']> = AgendaRow & {
  readonly item: Extract<AgendaRow['item'], { type: Type }>;
};

/**
 * A plain check of row.item.type would narrow only row.item, not the row that is spread into the
 * component, so a type guard is needed.
 */
const isRowOf = <Type extends AgendaRow['item']['type']>(row: AgendaRow, type: Type): row is RowOf<Type> =>
  row.item.type === type;

/** An event, card or task in the agenda. */
export const MyCalendarAgendaRow = memo(function MyCalendarAgendaRow(row: AgendaRow) {
  if (isRowOf(row, 'card')) return <MyCalendarAgendaCard {...row} />;
  if (isRowOf(row, 'task')) return <MyCalendarAgendaTask {...row} />;
  return isRowOf(row, 'external') ? <MyCalendarAgendaExternal {...row} /> : null;
});

interface FrameProps {
  row: AgendaRow;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  isChecked?: boolean | undefined;
  /**
   * When false, no handler is attached and the browser's own context menu appears.
   */
  hasMenu: boolean;
  lead: ReactNode;
  time: ReactNode;
  title: ReactNode;
  children?: ReactNode;
}

/**
 * The title button has no handler of its own: Enter or Space on it produces a click that bubbles
 * to the row. React also bubbles events from portals through the component tree, so the contains
 * check ignores clicks in a popup that a child rendered elsewhere in the page.
 */
function Frame({ row, className, style, isChecked, hasMenu, lead, time, title, children }: FrameProps) {
  const actions = use(CalendarItemActionsContext);
  const { item, isInThePast } = row;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the row only enlarges its title button.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard.
    <div
      className={classNames(
        'MyCalendarAgendaRow',
        className,
        isChecked && 'MyCalendarAgendaRow--isChecked',
        isInThePast && 'MyCalendarAgendaRow--isInThePast',
      )}
      style={style}
      onClick={(event) => event.currentTarget.contains(event.target as Node) && actions?.open(item)}
      onContextMenu={
        hasMenu
          ? (event) => event.currentTarget.contains(event.target as Node) && actions?.openMenu(item, event)
          : undefined
      }
    >
      <span className="MyCalendarAgendaRow__lead">{lead}</span>
      <span className="MyCalendarAgendaRow__time">{time}</span>
      <button
        type="button"
        className="MyCalendarAgendaRow__title"
        dir="auto"
        data-private="lipsum"
        data-row-focus
        aria-description={actions?.describeTime(item)}
      >
        {title}
      </button>
      {children}
    </div>
  );
}

function MyCalendarAgendaCard(row: RowOf<'card'>) {
  const { formatMessage } = useI18n();
  const actions = use(CalendarItemActionsContext);
  const card = row.item.entity;
  // The board can be missing, so its id and name are read optionally here and below.
  const board = useAtomValue(boardSelectors.byCardId(card.id));
  const tags = useAtomValue(tagSelectors.byBoardId(board?.id));
  const space = useAtomValue(spaceSelectors.byCardId(card.id));
  // One permission governs both the checkbox and the indicators. The checkbox appears only if the
  // space shows it everywhere; otherwise an icon takes its place.
  const { canEditCards } = useTeamBoardPermissions(board);
  return (
    <Frame
      row={row}
      hasMenu
      isChecked={card.isChecked}
      lead={
        space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere ? (
          <TaskItemCheckbox
            theme="secondary"
            checked={card.isChecked}
            disabled={!canEditCards}
            onClick={(next) => actions?.setCardChecked(card.id, next)}
          />
        ) : (
          <Users aria-hidden />
        )
      }
      time={row.isAllDay ? formatMessage('_.calendar.all-day') : actions?.formatTime(row.startDateTime)}
      title={card.name}
    >
      <CardIndicatorsCompact
        model={card}
        isEditable={canEditCards}
        possibleTags={tags}
        openActivity={() => actions?.open(row.item, { chatVisible: true })}
      />
      <span className="MyCalendarAgendaRow__place u-cut" dir="auto" data-private="lipsum">
        {board?.name}
      </span>
    </Frame>
  );
}

function MyCalendarAgendaTask(row: RowOf<'task'>) {
  const { formatMessage } = useI18n();
  const actions = use(CalendarItemActionsContext);
  // The row's props carry no current time, so the indicators get it from this hook.
  const now = useNow2();
  const task = row.item.entity;
  // Every status other than UNCHECKED counts as checked, DONE included. A checked task loses its
  // context menu and gets a delete button instead.
  const isChecked = task.status !== TaskStatus.UNCHECKED;
  return (
    <Frame
      row={row}
      hasMenu={!isChecked}
      isChecked={isChecked}
      lead={
        <TaskItemCheckbox
          theme="secondary"
          checked={isChecked}
          onClick={(next) =>
            actions?.setTaskStatus(task.id, next ? TaskStatus.CHECKED : TaskStatus.UNCHECKED)
          }
        />
      }
      time={row.isAllDay ? null : actions?.formatTime(row.startDateTime)}
      title={task.title}
    >
      <TaskItemIndicatorsCompact task={task} now={now} breadcrumbs={null} />
      {isChecked && (
        <IconButton
          size="small"
          aria-label={formatMessage('_.buttons.delete')}
          onClickOptions={{ stopPropagation: true }}
          onClick={() => {
            ignoreDoubleClick();
            // Deleting from here is a change of status: the checkbox switches between UNCHECKED
            // and CHECKED, and this button moves a checked task on to DONE.
            actions?.setTaskStatus(task.id, TaskStatus.DONE);
          }}
        >
          <X aria-hidden />
        </IconButton>
      )}
    </Frame>
  );
}

function MyCalendarAgendaExternal(row: RowOf<'external'>) {
  const { formatMessage } = useI18n();
  const actions = use(CalendarItemActionsContext);
  // The times come from the item, not from the row. On the last day of a long event the row's own
  // start is the event's end, so it couldn't give the full span.
  const { entity: event, meta, startDateTime, endDateTime } = row.item;
  const joinUrl = getJoinUrl(event);
  const format = (time: number) => actions?.formatTime(time) ?? '';
  // The all-day case comes first and wins over any special case. An event from 20:00 to 08:00 two
  // days later shows only 20:00 on its first day, the all-day label on the middle day, and a text
  // with just 08:00 on the last.
  const getTime = () => {
    if (row.isAllDay) return formatMessage('_.calendar.all-day');
    if (row.specialCase === 'until') return formatMessage('_.untilTime', { time: format(endDateTime) });
    if (row.specialCase === 'openEnded') return format(startDateTime);
    return (
      // Without letters, the times would change places in a text from right to left.
      <bdi>
        <time>{format(startDateTime)}</time> - <time>{format(endDateTime)}</time>
      </bdi>
    );
  };
  // Without a join link this is falsy, so the title doesn't name a conference service that the row
  // offers no button for.
  const solution = joinUrl && event.conference?.solutionName;
  // An empty summary falls back to the untitled text, as does a missing one. The join button stops
  // its click, so joining doesn't open the event too.
  return (
    <Frame
      row={row}
      className="MyCalendarAgendaRow--event"
      style={{ '--label': meta?.color } as CSSProperties}
      hasMenu={hasEventMenu(event)}
      lead={<span className="MyCalendarAgendaRow__dot" />}
      time={getTime()}
      title={`${event.summary || formatMessage('_.untitled')}${solution ? ` ${formatMessage('_.via')} ${solution}` : ''}`}
    >
      {joinUrl && (
        <ButtonInlineText
          theme="action"
          onClickOptions={{ stopPropagation: true }}
          onClick={() => openWebUrl(joinUrl)}
        >
          {formatMessage('_.calendar.join')}
        </ButtonInlineText>
      )}
    </Frame>
  );
}
