/*
 * Shows the editor for a task's reminder in a modal card and chooses the menu inside it by
 * `menu.kind`: date picking for `oneTime`, a repeat rule for `repeat`. A null `menu` hides the
 * card and leaves it empty. Which menu is open is decided by the parent, so moving between the two
 * goes out through callbacks and comes back as a new `menu`. `now`, `onUpdate` and `onDelete`
 * reach both menus through the rest props.
 */
import { useLayoutEffect, useRef } from 'react';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import type { OpenReminderMenu } from './InlineReminders';
import { InlineRemindersPickDateMenu } from './InlineRemindersPickDateMenu';
import { InlineRemindersRepeatMenu } from './InlineRemindersRepeatMenu';
import './InlineRemindersModal.css';

interface InlineRemindersModalProps {
  menu: OpenReminderMenu | null;
  now: number;
  isoWeekStartDay: IsoWeekday;
  isReminder: boolean;
  isRepeatReminder: boolean;
  onOpenRepeatMenu: (startTime: number | undefined) => void;
  onLeaveRepeatMenu: () => void;
  onUpdate: (task: TaskRecord) => void;
  onDelete: () => void;
  onClose: () => void;
}

export function InlineRemindersModal({
  menu,
  isoWeekStartDay,
  isReminder,
  isRepeatReminder,
  onOpenRepeatMenu,
  onLeaveRepeatMenu,
  onClose,
  ...menuProps
}: InlineRemindersModalProps) {
  // Switching menus unmounts the focused button, so the focus is moved into the new menu. Its "Set" button may
  // appear where the user has just clicked.
  const content = useRef<HTMLDivElement>(null);
  // The effect depends on this string and not on the `menu` object. A new object of the same kind
  // therefore doesn't pull the focus away from the field that the user is editing.
  const kind = menu?.kind;
  useLayoutEffect(() => {
    if (!kind) return;
    ignoreDoubleClick();
    // The first match in document order wins, be it a checked option or an input. Without a match
    // the focus stays where it is.
    content.current
      ?.querySelector<HTMLElement>('[aria-checked="true"], input')
      ?.focus({ preventScroll: true });
  }, [kind]);

  return (
    <BackdropCardModal frameLess isVisible={menu !== null} fromRef={menu?.fromRef} onClose={onClose}>
      <div ref={content} className="InlineRemindersModal">
        {menu?.kind === 'oneTime' && (
          <InlineRemindersPickDateMenu
            {...menuProps}
            task={menu.task}
            isExistingReminder={isReminder}
            isExistingRepeatReminder={isRepeatReminder}
            onOpenRecurringReminder={onOpenRepeatMenu}
          />
        )}
        {menu?.kind === 'repeat' && (
          <InlineRemindersRepeatMenu
            {...menuProps}
            task={menu.task}
            isoWeekStartDay={isoWeekStartDay}
            isExistingRepeatReminder={isRepeatReminder}
            onCancel={onLeaveRepeatMenu}
          />
        )}
      </div>
    </BackdropCardModal>
  );
}
