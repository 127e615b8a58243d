/*
 * Builds the frame around a custom view's content: an editable title, the filters, the menu and a
 * row for custom field filters. The view's ID ties these together, as the filter state is read by
 * it and a new name is saved under it. The filters and their setter are also handed to a provider
 * around the whole layout, so that the custom field filters work on the same state as the toolbar.
 * The content is passed in as children and has to apply the filters itself.
 */
import { useResetAtom } from 'jotai/utils';
import type { ReactNode } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CUSTOM_VIEW_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import type { CustomViewMember } from '../../data/customViews/CustomViewGroup';
import { getCustomViewMetadata } from '../../data/customViews/CustomViewMetadata';
import { useCustomViewBoards } from '../../data/customViews/useGroupingInput';
import { useSyncUpdateCustomViews } from '../../data/customViews/useSyncUpdateCustomViews';
import { useCustomViewFilter } from '../../data/filters/useCustomViewFilter';
import { ResetFiltersButton } from '../../kit/buttons/tools/ResetFiltersButton';
import { TagItem } from '../../kit/chips/TagItem';
import { CustomFieldFilterProvider } from '../../widgets/customFields/filters/CustomFieldFilterProvider';
import { customFieldFilterIdsAtom } from '../../widgets/customFields/filters/customFieldFilterAtoms';
import { TasksRouteCustomFieldFilters } from '../../widgets/customFields/filters/TasksRouteCustomFieldFilters';
import { TasksToolBarExtra, TasksToolBarFrame } from '../../widgets/toolbar/TasksToolBarFrame';
import { useObserveToolbarSize } from '../../widgets/toolbar/useObserveToolbarSize';
import { TasksLayout } from '../../widgets/viewLayout/TasksLayout';
import { getCustomViewIcon } from './customViewKinds';
import { CustomViewFilter } from './toolbar/CustomViewFilter';
import { CustomViewGroupingSwitch } from './toolbar/CustomViewGroupingSwitch';
import { CustomViewRouteCustomFieldFiltersPlusButton } from './toolbar/CustomViewRouteCustomFieldFiltersPlusButton';
import { MoreMenuCustomView } from './toolbar/MoreMenuCustomView';

export interface CustomViewRouteInnerProps {
  customView: CustomViewRecord;
  /** The people to filter by. By default, all members of the view's boards. */
  members?: ReadonlyMap<string, CustomViewMember> | undefined;
  /** How many cards each member has in the view, by public user ID. */
  mappedUserIdByCardCount?: ReadonlyMap<string, number> | undefined;
  children: ReactNode;
}

/** The toolbar that all custom views have in common, with the view's content below it. */
export function CustomViewRouteInner({
  customView,
  members,
  mappedUserIdByCardCount,
  children,
}: CustomViewRouteInnerProps) {
  const { id, name } = customView;
  const { formatMessage } = useI18n();
  // One measurement serves the whole toolbar: it sets the buttons' theme and the number of members
  // shown. The reset button registers its element here because it comes and goes with the filter.
  const size = useObserveToolbarSize();
  // The title's callback hands back the key it was given, and the name is saved under that key
  // rather than the current ID. An edit begun in one view is thus not written to another one
  // opened meanwhile.
  const { updateCustomViews } = useSyncUpdateCustomViews();
  // The reset button depends on isFilterActive, so it is absent while there is nothing to reset.
  const { readonlyFilterState, reset, filters, setFilters } = useCustomViewFilter(id);
  const resetPills = useResetAtom(customFieldFilterIdsAtom);
  const boards = useCustomViewBoards(customView);
  const Icon = getCustomViewIcon(customView);
  const type = getCustomViewMetadata(customView)?.type;
  // Only the two kinds of report get the switch for grouping. With missing metadata the type is
  // undefined, which counts as no report.
  const isReport = type === CustomViewType.COMPLETED_TASKS || type === CustomViewType.TIME_TRACKING;
  return (
    <CustomFieldFilterProvider filters={filters} setFilters={setFilters}>
      <TasksLayout
        filters={
          <TasksRouteCustomFieldFilters
            boards={boards}
            plusButton={<CustomViewRouteCustomFieldFiltersPlusButton customView={customView} />}
          />
        }
        toolbar={
          <TasksToolBarFrame
            size={size}
            hasSecondRow
            icon={<Icon aria-hidden />}
            title={name}
            titleKey={id}
            maxLength={CUSTOM_VIEW_NAME_MAX_LENGTH}
            updateTitle={(value, titleKey) => updateCustomViews([{ id: titleKey, key: 'name', value }])}
            titleAccessory={
              <TagItem tag={{ name: formatMessage('TasksToolBar.badge.privateView'), color: null }} />
            }
            extras={
              readonlyFilterState.meta.isFilterActive && (
                <TasksToolBarExtra ref={size.registerExtraElement('customViewFilterReset')}>
                  <ResetFiltersButton
                    onClick={() => {
                      // The filter and the list of custom field filters are kept in separate
                      // places, so both have to be reset. With the first call alone, the atom
                      // would keep its IDs after the conditions are gone.
                      reset();
                      resetPills();
                    }}
                  />
                </TasksToolBarExtra>
              )
            }
          >
            {isReport && <CustomViewGroupingSwitch customView={customView} />}
            <CustomViewFilter
              customView={customView}
              theme={size.buttonsTheme}
              members={members}
              maxMembers={size.maxBoardMembers}
              mappedUserIdByCardCount={mappedUserIdByCardCount}
            />
            <MoreMenuCustomView customView={customView} />
          </TasksToolBarFrame>
        }
      >
        {children}
      </TasksLayout>
    </CustomFieldFilterProvider>
  );
}
