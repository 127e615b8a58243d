/*
 * Shows the members of a custom view as clickable avatars, followed by the filter menu. Both parts
 * receive the same list, sorted by number of cards, and the same choice on whether to offer
 * unassigned cards. A click on an avatar toggles that person in the view's filter, and the
 * filter's assignees in turn decide which avatars look selected.
 */
import { sortBy } from 'es-toolkit';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import type { CustomViewMember } from '../../../data/customViews/CustomViewGroup';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { useSyncCustomViewMembers } from '../../../data/customViews/useSyncCustomViewMembers';
import { useCustomViewFilter } from '../../../data/filters/useCustomViewFilter';
import { TeamMemberAvatars } from '../../../widgets/members/TeamMemberAvatars';
import { TasksToolBarSeparator } from '../../../widgets/toolbar/TasksToolBarFrame';
import { TasksToolBarCustomViewFilters } from './TasksToolBarCustomViewFilters';
import './CustomViewFilter.css';

interface CustomViewFilterProps {
  customView: CustomViewRecord;
  /** "icon" hides the label, for narrow toolbars. */
  theme: 'label' | 'icon';
  /** By default, all members of the view's boards. */
  members?: ReadonlyMap<string, CustomViewMember> | undefined;
  /**
   * Limits the avatars only; the filter menu gets the full list.
   */
  maxMembers: number;
  mappedUserIdByCardCount?: ReadonlyMap<string, number> | undefined;
}

/** The members' avatars, which filter by assignee, and the filter menu. */
export function CustomViewFilter({
  customView,
  theme,
  members,
  maxMembers,
  mappedUserIdByCardCount,
}: CustomViewFilterProps) {
  // Called even when `members` is passed, because a hook cannot be conditional.
  const boardMembers = useSyncCustomViewMembers(customView.id);
  // Negating the count puts the largest first: counts 5, 0 and 2 are ordered as 5, 2, 0. A member
  // without a count ranks as 0, and without any counts the order of the map remains.
  const sorted = sortBy(
    [...(members ?? boardMembers).values()],
    [({ publicUserId }) => -(mappedUserIdByCardCount?.get(publicUserId) ?? 0)],
  );
  // A view without metadata is not a time report here, so it does offer unassigned cards.
  const showUnassigned = getCustomViewMetadata(customView)?.type !== CustomViewType.TIME_TRACKING;
  const props = { customViewId: customView.id, members: sorted, showUnassigned };
  return (
    <>
      <TasksToolBarFilterCustomViewMembers {...props} maxMembers={maxMembers} />
      <TasksToolBarCustomViewFilters {...props} theme={theme} />
    </>
  );
}

interface MembersProps {
  customViewId: string;
  members: readonly CustomViewMember[];
  maxMembers: number;
  showUnassigned: boolean;
}

function TasksToolBarFilterCustomViewMembers({
  customViewId,
  members,
  maxMembers,
  showUnassigned,
}: MembersProps) {
  const { formatMessage } = useI18n();
  // Iterating `assigneesMap` yields ids, while the avatars take a Map keyed by id, hence the pairs
  // with `true` below.
  const { assigneesMap, toggleAssignee } = useCustomViewFilter(customViewId);
  // Also drops the separator, which would otherwise stand alone. It has to come after the hooks.
  if (members.length === 0) return null;
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are buttons, not the fields of a form.
    <div className="CustomViewFilter__members" role="group" aria-label={formatMessage('_.sharing.members')}>
      <TeamMemberAvatars
        members={members}
        maxMembers={maxMembers}
        showUnassigned={showUnassigned}
        selectedMembers={new Map([...assigneesMap].map((id) => [id, true]))}
        onAvatarClick={toggleAssignee}
      />
      <TasksToolBarSeparator />
    </div>
  );
}
