/*
 * Draws one event of today as a row with its time, its title and the actions that fit it. A click
 * on the row hands the ids of the event to the router, and the calendar finds the event again from
 * the route. The row keeps no state: whether the list is collapsed comes from the list, and a
 * click on the chevron sends the opposite value back.
 */
import { ChevronDown, ChevronUp } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { shortenStartTime } from '../../../../i18n/formatting/shortenStartTime';
import { useI18n } from '../../../../i18n/useI18n';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { IconButton } from '../../../kit/buttons/IconButton';
import { classNames } from '../../../kit/utils/classNames';
import { openWebUrl } from '../../../kit/utils/openWebUrl';
import { useMyDayRouter } from '../../../navigation/routes/useMyDayRouter';
import type { TodaysEvent } from './todaysEvents';
import './MyDayCalendarEvent.css';

interface MyDayCalendarEventProps extends TodaysEvent {
  /** Set on the row that shows and hides the rest of a long list. */
  isCollapsed: boolean | undefined;
  onCollapsedChange: (isCollapsed: boolean) => void;
}

/**
 * For isCollapsed there are three cases. Undefined draws no chevron, true draws one that points
 * down and is labelled to show, and false draws one that points up and is labelled to hide.
 */
export function MyDayCalendarEvent({
  event,
  isAboutNow,
  videoLink,
  isCollapsed,
  onCollapsedChange,
}: MyDayCalendarEventProps) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  // The dot takes the colour of its calendar. For an event about now the inline colour is left
  // out, because it would win over the colour of a class.
  const { calendarsColorsMap } = thirdPartyCalendarsApi.useProviders();
  const { selectEvent } = useMyDayRouter();
  // Both times are formatted up front, because shortenStartTime needs the two texts together. An
  // all-day event shows its own message instead.
  const [start, end] = [event.startDateTime, event.endDateTime].map((text) =>
    formatDateAs(text, momentParams.time),
  ) as [string, string];
  const Chevron = isCollapsed ? ChevronDown : ChevronUp;
  // The join and collapse buttons stand beside the open button, since HTML doesn't allow a button
  // inside another. Joining needs both a video link and an event that is about now.
  return (
    <li className="MyDayCalendarEvent">
      <span
        className={classNames('MyDayCalendarEvent__dot', isAboutNow && 'MyDayCalendarEvent__dot--isNow')}
        style={{ backgroundColor: isAboutNow ? undefined : calendarsColorsMap.get(event.calendarId) }}
        aria-hidden
      />
      <button
        type="button"
        className="MyDayCalendarEvent__open"
        onClick={() => selectEvent(event.calendarId, event.id)}
      >
        <span className="MyDayCalendarEvent__time">
          {/* Like the times in My Calendar, digits alone run from left to right in every language. */}
          <bdi>
            {event.isAllDay
              ? formatMessage('_.calendar.all-day')
              : `${shortenStartTime(start, end)} - ${end}`}
          </bdi>
        </span>
        <span className="MyDayCalendarEvent__title u-cut" dir="auto">
          {event.summary || `(${formatMessage('_.noTitle')})`}
        </span>
      </button>
      {isAboutNow && videoLink && (
        <ButtonRounded
          size="small"
          className="MyDayCalendarEvent__join"
          onClick={() => openWebUrl(videoLink)}
        >
          <FormattedMessage id="_.calendar.join" />
        </ButtonRounded>
      )}
      {isCollapsed !== undefined && (
        <IconButton
          size="small"
          aria-label={formatMessage(isCollapsed ? '_.show' : '_.hide')}
          aria-expanded={!isCollapsed}
          onClick={() => onCollapsedChange(!isCollapsed)}
        >
          <Chevron className="u-small-icon" aria-hidden />
        </IconButton>
      )}
    </li>
  );
}
