/*
 * Condenses a card's status into one line. The due date and the assignees are placed directly in
 * the line, while the smaller icons are first collected in a list and then handed to a tray that
 * can overflow. The order in which items are added is therefore the order in which the tray
 * receives them. The same hooks as in the full-size row supply the data, but the entries are cut
 * down to icons, dots and a single avatar.
 */
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TeamsTagRecord } from '../../../../model/records/TeamsTagRecord';
import { useSyncCardCounts } from '../../../data/cards/useSyncCardCounts';
import { TagItem } from '../../../kit/chips/TagItem';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { IndicatorTray } from '../../../kit/indicators/IndicatorTray';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { useCardDates } from '../../cardDates/useCardDates';
import { AttachmentsIndicator } from './AttachmentsIndicator';
import { CardDatesIndicator } from './CardDatesIndicator';
import { CardIndicator } from './CardIndicator';
import type { CardIndicatorsProps } from './CardIndicators';
import { CardOwnersIndicator } from './CardOwnersIndicator';
import {
  ChecklistIndicator,
  hasUnread,
  RecurrenceIndicator,
  RemindersIndicator,
  UnreadIndicator,
} from './statusIndicators';
import { useCardFutureReminders } from './useCardFutureReminders';
import './CardIndicatorsCompact.css';

/** In pixels. */
const TAG_WIDTH = 20;
/**
 * Wider than a tag's dot, because this item holds a number.
 */
const MENTIONS_WIDTH = 28;

interface CardIndicatorsCompactProps extends CardIndicatorsProps {
  /** All tags of the board, in display order. */
  possibleTags: readonly TeamsTagRecord[];
  /**
   * Rendered in front of the date, outside the tray, so it never moves behind the overflow button.
   */
  breadcrumbs?: ReactNode;
  /**
   * Reduces the date to its time of day and drops the calendar icon. A due date without a time
   * then shows nothing, since no `emptyContent` is passed.
   */
  isOnDueDay?: boolean | undefined;
}

/** A card's status on a single line. The icons that don't fit go behind an overflow button. */
export function CardIndicatorsCompact({
  model,
  possibleTags,
  breadcrumbs,
  isOnDueDay = false,
  isEditable,
  disabled,
  tabIndex,
  openActivity,
}: CardIndicatorsCompactProps) {
  const { id, unreadChatMentionCount: mentionCount } = model;
  const { formatMessage } = useI18n();
  const now = useNow2();
  const counts = useSyncCardCounts(id);
  const dates = useCardDates(model);
  const { dueDate, recurrence } = dates;
  const reminders = useCardFutureReminders({ ...dates, now });

  // Stays empty if no condition below holds, and then the tray isn't rendered at all.
  const items: ReactNode[] = [];
  // Keys must be unique within the tray, which is why tags get a prefix with their ID. Only tags
  // and mention counts pass a width of their own.
  const addItem = (key: string, content: ReactNode, width?: number) =>
    items.push(
      <IndicatorTray.Item key={key} width={width}>
        {content}
      </IndicatorTray.Item>,
    );
  if (dueDate && recurrence)
    addItem('recurrence', <RecurrenceIndicator dueDate={dueDate} recurrence={recurrence} />);
  // The plain icon, which doesn't follow uploads and so never pulses here.
  if (counts.attachmentsCount > 0) addItem('attachments', <AttachmentsIndicator />);
  if (counts.checklistsCount > 0) addItem('checklist', <ChecklistIndicator />);
  if (reminders.length > 0) addItem('reminders', <RemindersIndicator reminders={reminders} />);
  // Filtering the board's tags, not the card's, gives the board's order and skips IDs the board
  // doesn't know. With board tags a, b, c and card tags c, a, x, the result is a, c.
  for (const tag of possibleTags.filter((tag) => model.tags.includes(tag.id))) {
    // The dot shows only the colour, so the name goes into the tooltip and the label. An unnamed
    // tag gets the "no title" text in parentheses.
    const name = tag.name || `(${formatMessage('_.noTitle')})`;
    const dot = (
      <CardIndicator tooltip={name}>
        <span className="CardIndicatorsCompact__tag" role="img" aria-label={name}>
          <TagItem tag={{ color: tag.color, name: '' }} size="sm" shape="circle" />
        </span>
      </CardIndicator>
    );
    addItem(`tag:${tag.id}`, dot, TAG_WIDTH);
  }
  if (hasUnread(model)) {
    const unread = (
      <UnreadIndicator mentionCount={mentionCount} tabIndex={tabIndex} openActivity={openActivity} />
    );
    // A count of 3 reserves 28 pixels. Null or 0 shows an icon instead of a number and passes no
    // width.
    addItem('unread', unread, mentionCount ? MENTIONS_WIDTH : undefined);
  }

  return (
    <div className="CardIndicatorsCompact">
      {breadcrumbs}
      {dueDate && (
        <CardDatesIndicator
          displayedDate={isOnDueDay ? 'dueTime' : 'both'}
          hasIcon={!isOnDueDay}
          cardId={id}
          isChecked={model.isChecked}
          dates={dates}
          now={now}
          isEditable={isEditable}
          disabled={disabled}
          tabIndex={tabIndex}
        />
      )}
      {items.length > 0 && <IndicatorTray btnClassName={CARD_CLICK_IGNORE_CLASSNAME}>{items}</IndicatorTray>}
      {model.owners.length > 0 && (
        <span className="CardIndicatorsCompact__owners">
          <CardOwnersIndicator
            card={model}
            isEditable={isEditable}
            tabIndex={tabIndex}
            maxMembers={1}
            size={SharingAvatarSize.TASK_INDICATOR_COMPACT}
          />
        </span>
      )}
    </div>
  );
}
