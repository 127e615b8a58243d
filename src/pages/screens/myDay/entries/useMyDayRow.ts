/*
 * Gives each kind of row its checked and pinned state, its context menu and its actions. An action
 * tracks an event where there is one, then passes the entry's id to the list from
 * MyDayListContext, which does the writing. Outside such a list the context is null: the events
 * are still tracked, but no entry changes.
 */
import { useContext } from 'react';
import { MyDayEntryStatus } from '../../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../../model/enums/MyDayEntryVisibilityStatus';
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { getObjectTypeName } from '../../../data/myDay/useMyDayEntryActions';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { MyDayListContext } from './useMyDayList';

const { DEFAULT, PINNED, DISMISSED } = MyDayEntryVisibilityStatus;

/** The state and the actions that all kinds of row have in common. */
export function useMyDayRow(model: MyDayEntryRecord) {
  const analytics = useAnalytics();
  const list = useContext(MyDayListContext);
  const typeName = getObjectTypeName(model.referencedObjectType);
  const isChecked = model.status === MyDayEntryStatus.CHECKED;
  const isPinned = model.visibilityStatus === PINNED;
  const menu = useContextMenu({
    enabled: !isChecked,
    onOpen: (source) =>
      analytics?.track('my_day_right_click_opened', {
        extra_str1: typeName,
        extra_str2: source === 'onContextMenu' ? 'right_click' : 'button',
      }),
  });
  // The entry can become checked while its menu is open, for example on another device, and a
  // checked row has no menu.
  if (isChecked && menu.isOpen) menu.close();

  const track = (event: string) =>
    analytics?.track(event, { extra_str1: model.referencedObjectId, extra_str3: typeName });
  const changeVisibility = (event: string, visibilityStatus: MyDayEntryVisibilityStatus) => {
    ignoreDoubleClick();
    track(event);
    list?.onVisibilityStatusChange(model.id, visibilityStatus);
  };
  return {
    list,
    menu,
    isChecked,
    isPinned,
    // `showsFollowUp` reaches the list as `keepGhost`, which it heeds only for a checked status.
    // Unchecking removes any ghost instead.
    setChecked(checked: boolean, showsFollowUp = false) {
      ignoreDoubleClick();
      if (showsFollowUp) track('my_day_entry_whats_next_shown');
      const status = checked ? MyDayEntryStatus.CHECKED : MyDayEntryStatus.UNCHECKED;
      list?.onStatusChange(model.id, status, showsFollowUp);
    },
    // The list ignores this for an entry that has no ghost, so closing twice changes nothing more.
    closeFollowUp() {
      ignoreDoubleClick();
      list?.onHideActions(model.id);
    },
    // Unpinning goes back to DEFAULT, whatever the visibility was before pinning.
    togglePin: () =>
      isPinned
        ? changeVisibility('my_day_entry_unpinned', DEFAULT)
        : changeVisibility('my_day_entry_pinned', PINNED),
    dismiss: () => changeVisibility('my_day_entry_dismissed', DISMISSED),
    /** Closes the menu and focuses the row, so that a dialog returns the focus to something that is visible. */
    hideMenu() {
      // If no focus target is found, the focus stays where it is and the menu still closes.
      (menu.rootProps.ref.current as Element | null)?.querySelector<HTMLElement>('[data-row-focus]')?.focus();
      menu.close();
    },
  };
}

export type MyDayRow = ReturnType<typeof useMyDayRow>;
