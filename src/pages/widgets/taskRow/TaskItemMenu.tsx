/*
 * Builds the menu items for one task row and hands every choice back to the row. The entries for
 * reminders, lists, tags and archiving only report a dialog name through `onChoose`, while the pin
 * entry runs the toggle it was given. Whether `pin` is set decides the variant: with it, the My
 * Day item is left out and the last entry pins or unpins instead of archiving.
 */
import { Archive, Bell, Hash, List, Pin, PinOff, Repeat } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { MyDayMenuItem } from '../myDay/MyDayMenuItem';
import type { TaskItemDialog } from './TaskItemDialogs';

interface TaskItemMenuProps {
  taskId: string;
  isRepeating: boolean;
  /** Set for a row of My Day, which offers pinning instead of the My Day and archive items. */
  pin?: { isPinned: boolean; toggle: () => void } | undefined;
  hideMenu: () => void;
  onChoose: (dialog: TaskItemDialog) => void;
}

/** The menu items of an unchecked task. */
export function TaskItemMenu({ taskId, isRepeating, pin, hideMenu, onChoose }: TaskItemMenuProps) {
  // The message ID is also the React key below, so no two entries may share one.
  const items = [
    [isRepeating ? Repeat : Bell, '_.reminders.title', () => onChoose('reminder')],
    [List, '_.lists.title', () => onChoose('lists')],
    [Hash, '_.tags.title', () => onChoose('tags')],
    pin
      ? ([
          pin.isPinned ? PinOff : Pin,
          pin.isPinned ? '_.buttons.unpin' : '_.buttons.pin',
          pin.toggle,
        ] as const)
      : ([Archive, '_.buttons.archive', () => onChoose('archive')] as const),
  ] as const;
  return (
    <>
      {!pin && (
        <MyDayMenuItem
          id={taskId}
          type={MyDayReferencedObjectType.VELMO_TASK}
          source="task_view"
          hideMenu={hideMenu}
        />
      )}
      {items.map(([Icon, text, choose]) => (
        <DropdownMenu.Item
          key={text}
          icon={<Icon aria-hidden />}
          onClick={() => {
            // Hiding comes first, so the menu has been told to close by the time the choice opens
            // a dialog.
            hideMenu();
            choose();
          }}
        >
          <FormattedMessage id={text} />
        </DropdownMenu.Item>
      ))}
    </>
  );
}
