/*
 * Keeps a draft of the rule in the state of `useRecurrenceState`, which the fields work on, and
 * turns it into a `CalendarEventRecurrence` only when "Set" is pressed. The caller hears of the
 * outcome through `onChange`, followed by `onClose`. The header's close button calls `onClose`
 * alone and so drops the draft.
 */
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import type { CalendarEventRecurrence } from '../../../data/calendar/recurrence/CalendarEventRecurrence';
import { createEventRecurrence } from '../../../data/calendar/recurrence/recurrenceOptions';
import { useRecurrenceState } from '../../../data/reminders/useRecurrenceState';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { CardMenu } from '../../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../../kit/menus/cardMenu/CardMenuTab';
import { RecurrenceRuleFields } from '../../cardDates/recurrence/RecurrenceRuleFields';

/** The buttons of the footer, in order. */
export const BUTTONS_OPTIONS = ['DELETE', 'OK'] as const;

interface EventRecurrenceModalProps {
  startDateTime: number;
  /**
   * Null if the event has no rule yet. "Set" then reports a rule even if no field was edited.
   */
  recurrence: CalendarEventRecurrence | null;
  onChange: (recurrence: CalendarEventRecurrence | null) => void;
  onClose: () => void;
}

/** Edits any rule by which an event can repeat. Nothing changes before the user presses "Set" or "Reset". */
export function EventRecurrenceModal({
  startDateTime,
  recurrence,
  onChange,
  onClose,
}: EventRecurrenceModalProps) {
  const { formatMessage } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const state = useRecurrenceState({
    initialDueDate: { date: startDateTime, hasTime: true },
    initialRecurrence: recurrence,
  });

  // Called at the press of "Set", so it reads the form as it is then. The state is spread first;
  // `recurrenceType` and `repeatInterval` are passed again as `type` and `repeatEvery`, the names
  // that the rule uses.
  const createRule = () =>
    createEventRecurrence({
      ...state,
      type: state.recurrenceType,
      repeatEvery: state.repeatInterval,
      isoWeekStartDay,
    });

  return (
    <CardMenu active="recurrence" theme="settings">
      <CardMenuTab label="recurrence">
        <CardMenuHeaderTab
          title={formatMessage('_.repeat')}
          accessory={<CloseButton size="small" onClick={onClose} />}
        />
        <CardMenuBodyTab render={() => <RecurrenceRuleFields subject="event" state={state} />} />
        <CardMenuButtonsBarFooterTab
          options={BUTTONS_OPTIONS}
          renderButton={(option) => {
            // The other button reads "Reset" if there is a rule to remove and "Cancel" if there is
            // none. It reports null in both cases, which for "Cancel" is the value the caller
            // already has.
            if (option === 'OK') return formatMessage('_.buttons.set');
            return formatMessage(recurrence ? '_.buttons.reset' : '_.buttons.cancel');
          }}
          onClick={(option) => {
            // An unedited rule keeps its time zone.
            if (option !== 'OK') onChange(null);
            else if (!recurrence || state.isEdited) onChange(createRule());
            // Runs for both buttons and after `onChange`, also when "Set" had nothing to report.
            onClose();
          }}
        />
      </CardMenuTab>
    </CardMenu>
  );
}
