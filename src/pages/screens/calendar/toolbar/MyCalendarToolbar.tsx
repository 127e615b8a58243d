/*
 * Draws the bar above the calendar, with the title, the navigation, the loading and error signs
 * and the options. It keeps no view state: its controls call functions of the view or
 * onDateSelected, and the result comes back through the props. One refresh function serves both
 * the error button and the sync requests counted in a shared atom.
 */
import { useAtomValue, useStore } from 'jotai';
import { TriangleAlert } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import {
  type MyCalendarData,
  providerRefreshKeyState,
  refreshCalendarsAtom,
} from '../../../data/calendar/myCalendar/myCalendarData';
import { syncRequestCountAtom } from '../../../data/store/syncRequestCountAtom';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { IconButton } from '../../../kit/buttons/IconButton';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackForwardNavigation } from '../../../kit/navigation/BackForwardNavigation';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { SimpleSelect } from '../../../kit/selects/SimpleSelect';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import type { CalendarView } from '../../../widgets/calendarGrid/useCalendarView';
import { CalendarOptionsMenu } from './CalendarOptionsMenu';
import { getPeriodLabel } from './getPeriodLabel';
import { useConnectPrompt } from './useConnectPrompt';
import './MyCalendarToolbar.css';

/**
 * The values also complete the message IDs of the select's labels, so a new period needs a message
 * with its name.
 */
const PERIODS = ['day', 'week', 'month', 'agenda'] as const;

interface MyCalendarToolbarProps {
  view: CalendarView;
  accounts: MyCalendarData['result'];
  /**
   * Shows the spinner and holds back the error button, so that an earlier failure is not reported
   * while the calendars are being read.
   */
  loading: boolean;
  /**
   * Takes a time in milliseconds, as Date.now() returns it.
   */
  onDateSelected: (date: number) => void;
}

/** The shown months, and the controls that change what the calendar shows. */
export function MyCalendarToolbar({ view, accounts, loading, onDateSelected }: MyCalendarToolbarProps) {
  const { formatMessage, locale } = useI18n();
  const { period, startDate, dateRange } = view;
  const refresh = useRefreshOnSync(accounts);
  const errorText = formatMessage('_.calendarMachine.error.fetchingEvents');
  // Called for its effect too, which can open the invitation as soon as the toolbar mounts.
  const connect = useConnectPrompt();
  // The en dash that getPeriodLabel puts between two months is also what sets data-is-range below,
  // so the two places must use the same character.
  const title = getPeriodLabel({ period, startDate, dateRange, locale });
  return (
    <div className="MyCalendarToolbar">
      <ButtonRounded theme="secondary" onClick={() => onDateSelected(Date.now())}>
        {formatMessage('DateTimePicker2.header.buttons.today')}
      </ButtonRounded>
      <BackForwardNavigation onBack={view.back} onForward={view.forward} />
      <h1
        className="MyCalendarToolbar__title u-cut"
        data-is-range={title.includes('–') || undefined}
        aria-live="polite"
      >
        {title}
      </h1>
      <span className="MyCalendarToolbar__spinner" data-visible={loading || undefined}>
        <LoadingSpinnerIcon />
      </span>
      {!loading && accounts.some(({ hasFailed }) => hasFailed) && (
        <TooltipSmallInfo text={errorText} position="bottom">
          <IconButton className="MyCalendarToolbar__error" aria-label={errorText} onClick={refresh}>
            <TriangleAlert aria-hidden />
          </IconButton>
        </TooltipSmallInfo>
      )}
      <div className="MyCalendarToolbar__tools">
        {connect && (
          <ButtonRounded theme="warning" onClick={connect}>
            {formatMessage('_.calendar.connectButton')}
          </ButtonRounded>
        )}
        <SimpleSelect
          label={formatMessage('CalendarToolbar.period')}
          value={period}
          items={PERIODS.map((value) => ({ value, label: formatMessage(`_.${value}`) }))}
          onValueChange={view.changePeriod}
        />
        <CalendarOptionsMenu view={view} accounts={accounts} />
      </div>
    </div>
  );
}

/** The sync button of the window's header also reads the calendars again, including those that have failed. */
function useRefreshOnSync(accounts: MyCalendarData['result']): () => void {
  // Setting through the store allows the atom to be chosen inside a loop, one for each account,
  // where a hook could not be called.
  const store = useStore();
  const count = useAtomValue(syncRequestCountAtom);
  // Starts at the current count, so mounting the toolbar does not refresh. If the count is 3 at
  // that time, the effect waits until it changes, for example to 4.
  const lastCount = useRef(count);
  const { refetchEventsMaybe } = thirdPartyCalendarsApi.useProviders();
  const refresh = useStableCallback(() => {
    // If the accounts themselves could not be read, this reads them.
    refetchEventsMaybe(new Date().getDate());
    store.set(
      refreshCalendarsAtom,
      accounts.flatMap(({ calendars }) => calendars.map(({ id }) => id)),
    );
    // An account without calendars adds no IDs to the refresh above, so its own key is raised
    // instead. An account with two calendars adds two IDs and keeps its key.
    for (const { record, calendars } of accounts) {
      if (calendars.length === 0) store.set(providerRefreshKeyState(record.id), (key) => key + 1);
    }
  });
  useEffect(() => {
    if (lastCount.current === count) return;
    // Noted before the refresh, so that the same request is not served twice if the effect runs
    // again.
    lastCount.current = count;
    refresh();
  }, [count, refresh]);
  return refresh;
}
