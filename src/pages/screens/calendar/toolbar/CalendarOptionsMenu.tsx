/*
 * Builds the menu that decides which calendars, days and kinds of tasks are shown, and that clears
 * completed items. The toggles write to shared atoms, so readers of those atoms follow without a
 * callback from here. Connected calendars take another path: their ticks are derived from the
 * stored hidden pairs, and a change goes out through thirdPartyCalendarsApi. Without a connected
 * account, buttons to connect one take the place of the calendar list.
 */
import { type PrimitiveAtom, useAtom, useAtomValue } from 'jotai';
import { Archive, CalendarDays, CalendarRange, Ellipsis, ListChecks, Users } from 'lucide-react';
import type { ReactNode } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import {
  type MyCalendarData,
  myCalendarHiddenCalendarsState,
} from '../../../data/calendar/myCalendar/myCalendarData';
import {
  myCalendarShowPersonalTasksState,
  myCalendarShowWeekendState,
  myCalendarShowWorkspaceTasksState,
} from '../../../data/calendar/myCalendar/myCalendarSettings';
import { IconButton } from '../../../kit/buttons/IconButton';
import { ProviderIcon } from '../../../kit/icons/ProviderIcon';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import type { CalendarView } from '../../../widgets/calendarGrid/useCalendarView';
import { Filter } from '../../../widgets/filterMenu/Filter';
import { FilterColorDot } from '../../../widgets/filterMenu/FilterColorDot';
import { useClearCompletedItems } from './useClearCompletedItems';

/** Joins the IDs of an account and a calendar, because two accounts can share a calendar. */
const SEPARATOR = '/////';

interface CalendarOptionsMenuProps {
  view: CalendarView;
  accounts: MyCalendarData['result'];
}

/** Chooses what the calendar shows. */
export function CalendarOptionsMenu({ view, accounts }: CalendarOptionsMenuProps) {
  const { formatMessage } = useI18n();
  // Asks the provider states and not the accounts prop, so an account list that is still empty
  // gives an empty group list instead of the connect buttons.
  const hasAccounts = thirdPartyCalendarsApi.useProviders().providerStates.length > 0;
  const clearCompleted = useClearCompletedItems(view.startDate, view.dateRange[1]);
  return (
    <Filter.Container
      withBackdrop
      triggerTooltip={formatMessage('_.buttons.more-options')}
      trigger={({ ref, isOpen, onClick, tooltip }) => (
        <IconButton
          ref={ref}
          aria-label={tooltip}
          aria-expanded={isOpen}
          isOn={isOpen}
          onClickOptions={{ stopPropagation: true }}
          onClick={onClick}
        >
          <Ellipsis aria-hidden />
        </IconButton>
      )}
    >
      {hasAccounts ? <VisibleCalendars accounts={accounts} /> : <ConnectButtons />}
      <Toggle atom={myCalendarShowWeekendState} text="_.weekend" icon={<CalendarRange aria-hidden />} />
      <Toggle
        atom={myCalendarShowPersonalTasksState}
        text="_.personalTasks"
        icon={<ListChecks aria-hidden />}
      />
      <Toggle atom={myCalendarShowWorkspaceTasksState} text="_.workspaceTasks" icon={<Users aria-hidden />} />
      <Filter.Button
        text={formatMessage('_.tasks.completeAll')}
        startAdornment={<Archive aria-hidden />}
        closeOnClick
        onClick={clearCompleted}
      />
    </Filter.Container>
  );
}

interface ToggleProps {
  /**
   * Must be writable, because the toggle both reads and sets it.
   */
  atom: PrimitiveAtom<boolean>;
  text: MessageId;
  icon: ReactNode;
}

function Toggle({ atom, text, icon }: ToggleProps) {
  const { formatMessage } = useI18n();
  // Filter.Toggle works with strings, so the boolean is translated both ways: true becomes 'y',
  // and 'n' comes back as false.
  const [isOn, setIsOn] = useAtom(atom);
  return (
    <Filter.Toggle
      text={formatMessage(text)}
      startAdornment={icon}
      value={isOn ? 'y' : 'n'}
      onChange={(value) => setIsOn(value === 'y')}
    />
  );
}

/**
 * The literal provider names also complete the message IDs, so a further provider needs a message
 * under the same prefix.
 */
function ConnectButtons() {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { connect, connectingProvider } = thirdPartyCalendarsApi.useProviders();
  return (['google', 'microsoft'] as const).map((provider) => (
    <Filter.Button
      key={provider}
      text={formatMessage(`TasksMyDayRouteLogin.buttons.${provider}`)}
      startAdornment={
        connectingProvider === provider ? <LoadingSpinnerIcon /> : <ProviderIcon provider={provider} />
      }
      onClick={() => {
        // Recorded before connecting starts, so a request counts even if the user then gives up.
        analytics?.track('permission_requested', { extra_str1: 'calendarToolbar' });
        connect(provider, { returnTo: 'calendar' });
      }}
    />
  ));
}

/**
 * Translates between two views of the same choice: the menu works with the list of visible
 * calendars, while the state keeps the hidden ones and the API toggles one at a time. With
 * calendars A, B and C and B hidden, the menu's value is A and C.
 */
function VisibleCalendars({ accounts }: Pick<CalendarOptionsMenuProps, 'accounts'>) {
  const { formatMessage } = useI18n();
  // A running fetch disables the whole list, a pending change just the calendar concerned.
  const { isFetching, calendarsPendingVisibilityChange, toggleCalendarVisibility } =
    thirdPartyCalendarsApi.useProviders();
  // A Set compares arrays by reference, so the pairs are joined into strings that can be found by
  // content. The account must come first in a pair, as it does in the option IDs below.
  const hidden = new Set(useAtomValue(myCalendarHiddenCalendarsState).map((pair) => pair.join(SEPARATOR)));
  // The joined ID is both id and value, so that onChange can split it again. The map of pending
  // changes has its own key format, with a single slash instead of SEPARATOR.
  const groups = accounts.map(({ record, calendars }) => ({
    id: record.id,
    text: record.name,
    selectAllHidden: true,
    startAdornment: <ProviderIcon provider={record.provider} />,
    options: calendars.map(({ id, summary, color }) => ({
      id: record.id + SEPARATOR + id,
      value: record.id + SEPARATOR + id,
      text: summary,
      startAdornment: <FilterColorDot color={color} />,
      disabled: calendarsPendingVisibilityChange[`${record.id}/${id}`] ?? false,
    })),
  }));
  // Starts from the calendars that exist, so a hidden pair whose calendar is not in the accounts
  // has no effect.
  const visible = groups.flatMap(({ options }) => options.flatMap(({ id }) => (hidden.has(id) ? [] : id)));
  return (
    <Filter.GroupList
      id="calendars"
      text={formatMessage('_.calendar.visibleCalendars')}
      startAdornment={<CalendarDays aria-hidden />}
      disabled={isFetching}
      groups={groups}
      mode="multiple"
      value={visible}
      onChange={(chosen) => {
        // Compares the old and new choice to find the one calendar that changed, first among those
        // removed, then among those added. With A and C visible, a choice of A gives C, and a
        // choice of A, B and C gives B. If several changed at once, just the first one found would
        // be toggled.
        const toggled =
          visible.find((id) => !chosen.includes(id)) ?? chosen.find((id) => !visible.includes(id));
        // If nothing changed, both parts are undefined and the test below skips the call.
        const [accountId, calendarId] = toggled?.split(SEPARATOR) ?? [];
        if (accountId && calendarId) toggleCalendarVisibility(accountId, calendarId);
      }}
    />
  );
}
