/*
 * Renders the strip of marks below a card's title: dates, recurrence, attachments, checklists and
 * reminders, then tags and owners. The card record holds only ids for its tags and owners, which
 * are resolved here against the tag dictionary and the board's member list. The dates mark is not
 * editable and is kept out of the tab order.
 */
import { useAtomValue } from 'jotai';
import { Paperclip } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useSyncCardCounts } from '../../../data/cards/useSyncCardCounts';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { cacheTaxonomy } from '../../../data/store/cacheTaxonomy';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { useCardDates } from '../../../widgets/cardDates/useCardDates';
import { CardDatesIndicator } from '../../../widgets/cards/indicators/CardDatesIndicator';
import {
  ChecklistIndicator,
  RecurrenceIndicator,
  RemindersIndicator,
} from '../../../widgets/cards/indicators/statusIndicators';
import { useCardFutureReminders } from '../../../widgets/cards/indicators/useCardFutureReminders';
import { TeamMemberAvatars } from '../../../widgets/members/TeamMemberAvatars';
import { MyDayEntryIndicator, MyDayEntryIndicators } from './MyDayEntryIndicators';

const MAX_AVATARS = 3;

export function MyDayEntryCardIndicators({ card, boardId }: { card: CardRecord; boardId: string | null }) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  const counts = useSyncCardCounts(card.id);
  const dates = useCardDates(card);
  const { dueDate, recurrence } = dates;
  // Gets the same `now` as the dates mark, so both judge past and future by one moment.
  const reminders = useCardFutureReminders({ ...dates, now });
  const tags = useAtomValue(cacheTaxonomy.tag.all).dictionary;
  // Filtering the member list, instead of mapping over the owners, keeps its sorting and drops
  // owners who are not in it. Members A, B, C with owners C, A give A, C.
  const owners = useSyncBoardSortedMembers(boardId).sortedBoardMembers.filter(({ publicUserId }) =>
    card.owners.includes(publicUserId),
  );
  // An unknown tag id becomes an empty array, which `flatMap` drops. Recurrence is shown only
  // along with a due date.
  return (
    <MyDayEntryIndicators
      tags={card.tags.flatMap((id) => tags.get(id) ?? [])}
      end={
        owners.length > 0 && (
          <TeamMemberAvatars
            members={owners}
            maxMembers={MAX_AVATARS}
            size={SharingAvatarSize.TASK_INDICATOR}
            hoverDisabled
          />
        )
      }
    >
      {dueDate && (
        <CardDatesIndicator
          cardId={card.id}
          dates={dates}
          now={now}
          isEditable={false}
          disabled={false}
          tabIndex={-1}
        />
      )}
      {dueDate && recurrence && <RecurrenceIndicator dueDate={dueDate} recurrence={recurrence} />}
      {counts.attachmentsCount > 0 && (
        <MyDayEntryIndicator Icon={Paperclip} label={formatMessage('_.attachments')} />
      )}
      {counts.checklistsCount > 0 && <ChecklistIndicator counts={counts} />}
      {reminders.length > 0 && <RemindersIndicator reminders={reminders} />}
    </MyDayEntryIndicators>
  );
}
