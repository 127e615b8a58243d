/*
 * A dropdown item that adds one object to My Day or removes it, with icon and text chosen by the
 * present membership: the sunset stands for removing, the sun for adding.
 */
import { Sunset } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import type { MyDayEntrySource } from '../../data/myDay/useMyDayEntryActions';
import { useMyDayToggle } from '../../data/myDay/useMyDayToggle';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { MyDayIcon } from './MyDayIcon';

interface MyDayMenuItemProps {
  /** The ID of the task or card. */
  id: string;
  type: MyDayReferencedObjectType;
  source: MyDayEntrySource;
  hideMenu: () => void;
  onRemoveFromMyDay?: (() => void) | undefined;
}

/** The menu item that adds a task or card to My Day, or removes it. */
export function MyDayMenuItem({ id, type, source, hideMenu, onRemoveFromMyDay }: MyDayMenuItemProps) {
  const { isInMyDay, toggle } = useMyDayToggle([id], type, source);
  return (
    <DropdownMenu.Item
      icon={isInMyDay ? <Sunset aria-hidden /> : <MyDayIcon />}
      onClick={() => {
        hideMenu();
        toggle();
        // The flag was captured by the render before the click, so the `toggle()` above hasn't
        // changed it here: the callback runs for a removal and not for an addition.
        if (isInMyDay) onRemoveFromMyDay?.();
      }}
    >
      <FormattedMessage id={isInMyDay ? '_.buttons.remove-from-my-day' : '_.buttons.add-to-my-day'} />
    </DropdownMenu.Item>
  );
}
