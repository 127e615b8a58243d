/*
 * Draws a switch with two tabs and writes the choice into the view's metadata. The view's type
 * decides on the pair: task or person for a time report, kept under `timeTracker`, and date or
 * person for other views, kept under `taskGrouping`. No choice is held locally: the active tab is
 * read from the metadata, so it moves once the update reaches the view.
 */
import { Calendar, SquareCheck, Users } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { type CustomViewMetadata, getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { useSyncUpdateCustomViews } from '../../../data/customViews/useSyncUpdateCustomViews';
import { TabsNavigationButtonsBar } from '../../../kit/navigation/TabsNavigationButtonsBar';
import './CustomViewGroupingSwitch.css';

/** Switches a report between its two groupings: by person, and by date or task. */
export function CustomViewGroupingSwitch({ customView }: { customView: CustomViewRecord }) {
  const { formatMessage } = useI18n();
  const { updateCustomViews } = useSyncUpdateCustomViews();
  const { type, taskGrouping, timeTracker } = getCustomViewMetadata(customView) ?? {};
  // The value sent is the whole metadata object, so the present one is spread first to keep the
  // other settings. The merge is shallow, which is why callers spread the nested object
  // themselves.
  const update = (changes: Partial<CustomViewMetadata>) =>
    updateCustomViews([
      { id: customView.id, key: 'metadata', value: { ...customView.metadata, ...changes } },
    ]);
  const people = (
    <>
      <Users className="u-small-icon" aria-hidden />
      {formatMessage('TasksToolBar.completedCards.predicate.people')}
    </>
  );
  // `as const` keeps `theme` as the literal `switch` instead of widening it to a string.
  const props = {
    label: formatMessage('CalendarToolbar.trackType'),
    theme: 'switch',
    className: 'CustomViewGroupingSwitch',
  } as const;
  if (type === CustomViewType.TIME_TRACKING) {
    // Without a stored period, the report covers this month.
    const { period = 'month-to-date', predicate: active = 'CARD' } = timeTracker ?? {};
    // A selection stores the period as well: with no `timeTracker` yet, choosing people writes
    // `month-to-date` and `PEOPLE`. Stored dates survive through the spread.
    return (
      <TabsNavigationButtonsBar
        {...props}
        ids={['CARD', 'PEOPLE']}
        activeId={active}
        onSelect={(predicate) => update({ timeTracker: { ...timeTracker, period, predicate } })}
        renderButton={(id) =>
          id === 'PEOPLE' ? (
            people
          ) : (
            <>
              <SquareCheck className="u-small-icon" aria-hidden />
              {formatMessage('AppSidebarCreateCustomViewModal.dropDown.taskGrouping.option.task')}
            </>
          )
        }
      />
    );
  }
  // Reached by every type but the time report; `time` is active while no grouping is stored.
  return (
    <TabsNavigationButtonsBar
      {...props}
      ids={['time', 'person']}
      activeId={taskGrouping?.predicate ?? 'time'}
      onSelect={(predicate) => update({ taskGrouping: { ...taskGrouping, predicate } })}
      renderButton={(id) =>
        id === 'person' ? (
          people
        ) : (
          <>
            <Calendar className="u-small-icon" aria-hidden />
            {formatMessage('TasksToolBar.completedCards.predicate.time')}
          </>
        )
      }
    />
  );
}
