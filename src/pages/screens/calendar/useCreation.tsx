/*
 * Opens the dialog for new calendar items from a floating button, a global keyboard shortcut or a
 * call with given times. All three ways end in `open`, which stores the request and makes the
 * dialog visible. The dialog's code is loaded separately, so the element renders the dialog only
 * once both the module and a request exist. The caller has to render the returned `element`, or
 * neither the button nor the shortcut nor the dialog exists.
 */
import { addMinutes } from 'date-fns';
import { useAtomValue } from 'jotai';
import { Plus } from 'lucide-react';
import { type ReactNode, type RefObject, useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { thirdPartyCalendarsApi } from '../../data/calendar/accounts/thirdPartyCalendarsApi';
import type { SendUpdatesDecision } from '../../data/calendar/events/useCalendarExternalEventOperations';
import { myCalendarHiddenCalendarsState } from '../../data/calendar/myCalendar/myCalendarData';
import { type CalendarRecord, isCalendarWritable } from '../../data/calendar/records/CalendarRecord';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useIsPainted } from '../../kit/hooks/useIsPainted';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { GLOBAL_KEYBOARD_SHORTCUTS } from '../../navigation/shortcuts/GLOBAL_KEYBOARD_SHORTCUTS';
import type { CalendarCreation } from '../../widgets/calendarGrid/CalendarCreation';
import { getNextHalfHour } from '../../widgets/events/dates/eventTimes';
import type { CreateModalProps } from './CreateModal';
import './useCreation.css';

export const createModalModule = new LazyModule(() => import('./CreateModal'));

/** Returns the half hour that begins next, at a full hour or in the middle of one. */
function getNextSlot(now: number): CalendarCreation {
  // At 10:10, this gives 10:30 to 11:00.
  const startDateTime = getNextHalfHour(now);
  return { startDateTime, endDateTime: addMinutes(startDateTime, 30).getTime(), isAllDay: false };
}

/** Returns the calendar that new events go to. */
function useDefaultCalendar(): CalendarRecord | undefined {
  const { calendars } = thirdPartyCalendarsApi.useProviders();
  const hidden = useAtomValue(myCalendarHiddenCalendarsState);
  return useMemo(() => {
    // An entry in `hidden` is a pair of account and calendar ID, and both have to match. A
    // calendar with the same ID in another account stays available.
    const visible = calendars.filter(
      (calendar) =>
        isCalendarWritable(calendar) &&
        !hidden.some(([accountId, id]) => accountId === calendar.providerRecordId && id === calendar.id),
    );
    // A primary calendar wins wherever it stands in the list. Without one, the first remaining
    // calendar is taken, and if none remains, the result is undefined.
    return visible.find(({ isPrimary }) => isPrimary) ?? visible[0];
  }, [calendars, hidden]);
}

interface CreationControls {
  create: (creation: CalendarCreation) => void;
  /**
   * Undefined if there is no calendar that is both writable and shown.
   */
  defaultCalendar: CalendarRecord | undefined;
  /** The floating button, its shortcut and the dialog. */
  element: ReactNode;
}

/** Lets the user create items in the calendar. */
export function useCreation(
  getSendUpdatesDecision: () => Promise<SendUpdatesDecision>,
  onCreated: CreateModalProps['onCreated'],
): CreationControls {
  const { formatMessage } = useI18n();
  const defaultCalendar = useDefaultCalendar();
  const button = useRef<HTMLButtonElement>(null);
  // Null until the dialog is first opened. Closing doesn't reset it, so the dialog keeps its
  // contents while it is being hidden.
  const [request, setRequest] = useState<{
    readonly creation: CalendarCreation;
    /**
     * Set only when the floating button opens the dialog.
     */
    readonly fromRef?: RefObject<Element | null>;
    /**
     * The element that had the focus when the dialog was requested.
     */
    readonly origin: Element | null;
  } | null>(null);
  // Separate from `request`, because closing changes only this.
  const [isVisible, setIsVisible] = useState(false);
  // If the dialog loaded only after the shortcut, the first letters of the title would be lost.
  const modal = useLazyModule(createModalModule, isVisible, useIsPainted());
  const open = (next: Omit<NonNullable<typeof request>, 'origin'>) => {
    // The focus has to be read here, before the dialog is rendered and can take it.
    setRequest({ ...next, origin: document.activeElement });
    setIsVisible(true);
  };
  const create = useStableCallback((creation: CalendarCreation) => open({ creation }));
  // The time is read when the shortcut is pressed, not when the component renders, which may have
  // been long before.
  const createNext = useStableCallback(() => open({ creation: getNextSlot(Date.now()) }));
  const shortcut = useKeyboardShortcut(GLOBAL_KEYBOARD_SHORTCUTS.CREATE_CALENDAR_EVENT, createNext);
  return {
    create,
    defaultCalendar,
    element: (
      <>
        <KeyboardShortcutsGlobal shortcuts={useMemo(() => [shortcut], [shortcut])} />
        <div className="MyCalendarCreateButton">
          <ButtonRounded
            ref={button}
            onClick={() => open({ creation: getNextSlot(Date.now()), fromRef: button })}
          >
            <Plus aria-hidden />
            {formatMessage('_.buttons.create')}
          </ButtonRounded>
        </div>
        {modal && request && (
          <modal.CreateModal
            {...request}
            fromRef={request.fromRef}
            isVisible={isVisible}
            defaultCalendar={defaultCalendar}
            getSendUpdatesDecision={getSendUpdatesDecision}
            onCreated={onCreated}
            onClose={() => setIsVisible(false)}
          />
        )}
      </>
    ),
  };
}
