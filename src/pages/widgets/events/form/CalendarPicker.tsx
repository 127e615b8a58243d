/*
 * Shows the chosen calendar on a button and opens a menu of all connected accounts, each with its
 * calendars below its name. The component keeps no choice of its own: `value` is looked up among
 * the loaded calendars on each render, and a click reports the new calendar to the owner, who has
 * to pass it back in `value`.
 */
import { ChevronDown } from 'lucide-react';
import { Fragment } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import {
  type CalendarRecord,
  findCalendar,
  isCalendarWritable,
} from '../../../data/calendar/records/CalendarRecord';
import type { EventFormPayload } from '../../../data/calendar/records/EventFormPayload';
import { ProviderIcon } from '../../../kit/icons/ProviderIcon';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { CalendarDot } from './CalendarDot';
import { FormButton } from './FormButton';
import './CalendarPicker.css';

interface CalendarPickerProps {
  /**
   * Both ids are needed, since the same calendar can be present in two accounts, for example when
   * it is shared. The menu marks an option as selected only if both match.
   */
  value: Pick<EventFormPayload, 'calendarId' | 'providerRecordId'>;
  /**
   * Receives the whole record, so that the owner can also read its account and meeting solutions.
   */
  onChange: (calendar: CalendarRecord) => void;
  /** Only shows the calendar. */
  readOnly?: boolean | undefined;
  /** Takes no input for the moment, for example while the event is saved. */
  disabled?: boolean | undefined;
}

/** Chooses one of the calendars of the connected accounts. */
export function CalendarPicker({ value, onChange, readOnly = false, disabled = false }: CalendarPickerProps) {
  const { formatMessage } = useI18n();
  const { providerStates, calendars: allCalendars } = thirdPartyCalendarsApi.useProviders();
  const menu = useContextMenu({ enabled: false, position: 'bottom-start' });
  // Undefined while the calendars are loading or if none matches. The button then asks the user to
  // select one.
  const calendar = findCalendar(allCalendars, value);
  const account = providerStates.find(({ record }) => record.id === calendar?.providerRecordId);
  // The main calendar of an account often has the account's name.
  const isAccountShown = providerStates.length > 1 && calendar?.summary !== account?.record.name;
  // With two accounts, the calendar "Work" of the account "Home" is shown as "Work (Home)", but
  // the calendar "Home" of that account only as "Home". With a single account the calendar's name
  // is enough.
  const name = isAccountShown ? `${calendar?.summary} (${account?.record.name})` : calendar?.summary;

  return (
    <>
      <FormButton
        icon={calendar && <CalendarDot color={calendar.color} size="small" />}
        disabled={readOnly || disabled}
        aria-expanded={menu.isOpen}
        data-private="lipsum"
        onClickNative={menu.open}
      >
        {calendar ? name : formatMessage('_.calendar.modalFlow.selectCalendar')}
        {!readOnly && <ChevronDown className="CalendarPicker__chevron u-small-icon" aria-hidden />}
      </FormButton>
      {menu.renderMenu(
        menu.isOpen &&
          providerStates.map(({ record, calendars }) => (
            <Fragment key={record.id}>
              <div className="CalendarPicker__account" data-private="lipsum">
                <ProviderIcon provider={record.provider} size={14} />
                <bdi className="u-cut">{record.name}</bdi>
              </div>
              {calendars.map((option) => (
                <DropdownMenu.Item
                  key={option.id}
                  icon={<CalendarDot color={option.color} />}
                  selected={option.id === calendar?.id && record.id === account?.record.id}
                  disabled={!isCalendarWritable(option)}
                  onClick={() => {
                    menu.close();
                    onChange(option);
                  }}
                >
                  <bdi data-private="lipsum">{option.summary}</bdi>
                </DropdownMenu.Item>
              ))}
            </Fragment>
          )),
      )}
    </>
  );
}
