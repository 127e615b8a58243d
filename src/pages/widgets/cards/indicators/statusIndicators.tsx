/*
 * Holds the small status entries that the full-size and the compact row share, so both show the
 * same icons and labels. Apart from the translations they read no data themselves: the caller
 * passes in counts, reminders or dates and decides whether an entry is shown at all. Most are
 * passive icons, some with a tooltip, while the unread entry is a button that opens the card's
 * activity.
 */
import { Bell, MessageCircle, Repeat } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardDateValue } from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { CardRecurrence } from '../../../../model/records/CardRecurrence';
import type { CardReminder } from '../../../../model/records/CardReminder';
import type { CardCounts } from '../../../data/cards/useSyncCardCounts';
import { LightIcon } from '../../../kit/icons/LightIcon';
import { UnreadCountIndicator } from '../../../kit/indicators/UnreadCountIndicator';
import { CardRecurrenceText } from '../../cardDates/recurrence/CardRecurrenceText';
import { CardIndicator, CardIndicatorButton } from './CardIndicator';
import { CardRemindersTooltip } from './CardRemindersTooltip';

/**
 * Needs the due date as well as the rule, because both are passed to the tooltip's text.
 */
export function RecurrenceIndicator(props: { dueDate: CardDateValue; recurrence: CardRecurrence }) {
  const { formatMessage } = useI18n();
  return (
    <CardIndicator tooltip={<CardRecurrenceText {...props} />}>
      <Repeat className="u-small-icon" role="img" aria-label={formatMessage('_.reminders.recurring')} />
    </CardIndicator>
  );
}

export function RemindersIndicator({ reminders }: { reminders: readonly CardReminder[] }) {
  const { formatMessage } = useI18n();
  return (
    <CardRemindersTooltip reminders={reminders}>
      <Bell className="u-small-icon" role="img" aria-label={formatMessage('_.tasks.reminder')} />
    </CardRemindersTooltip>
  );
}

/** Without `counts`, only the icon is shown. */
export function ChecklistIndicator({ counts }: { counts?: CardCounts | undefined }) {
  const { formatMessage, formatNumber } = useI18n();
  // Two checked items out of five read "2/5". The test is for the object, not its numbers, so a
  // checklist without items still reads "0/0".
  return (
    <CardIndicator>
      <LightIcon name="circle-check" className="u-small-icon" label={formatMessage('_.checklist')} />
      {counts && `${formatNumber(counts.checkedItemsCount)}/${formatNumber(counts.itemsCount)}`}
    </CardIndicator>
  );
}

/**
 * Decides whether the unread button appears. Mentions or other activity are enough on their own: a
 * count of null or 0 with unread activity still gives true.
 */
export function hasUnread({ unreadChatMentionCount, hasUnreadActivity }: CardRecord): boolean {
  return !!unreadChatMentionCount || !!hasUnreadActivity;
}

interface UnreadIndicatorProps {
  /** Without mentions, the button stands for other unread activity. */
  mentionCount: number | null;
  tabIndex?: number | undefined;
  openActivity: () => void;
}

/**
 * A count above zero gives the highlighted tone, a label with the number and the number itself.
 * Null or 0 falls back to a plain message icon, which is hidden from screen readers because the
 * button's label already says "unread".
 */
export function UnreadIndicator({ mentionCount: count, tabIndex, openActivity }: UnreadIndicatorProps) {
  const { formatMessage } = useI18n();
  return (
    <CardIndicatorButton
      tone={count ? 'unread' : undefined}
      tabIndex={tabIndex}
      aria-label={
        count
          ? formatMessage('AppSidebarBoards.unreadMentions', { count })
          : formatMessage('_.filters.unread')
      }
      onClick={(event) => {
        // Keeps the click from also reaching handlers of the elements around the button, such as
        // the tile.
        event.stopPropagation();
        openActivity();
      }}
    >
      {count ? (
        <UnreadCountIndicator count={count} />
      ) : (
        <MessageCircle className="u-small-icon rtl-mirror-icon" aria-hidden />
      )}
    </CardIndicatorButton>
  );
}
