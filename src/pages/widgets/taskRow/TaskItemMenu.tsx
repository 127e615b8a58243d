import { Archive, Bell, Hash, List, Repeat } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import type { TaskItemDialog } from './TaskItemDialogs';

interface TaskItemMenuProps {
  isRepeating: boolean;
  onChoose: (dialog: TaskItemDialog) => void;
}

/** The menu items of an unchecked task. */
export function TaskItemMenu({ isRepeating, onChoose }: TaskItemMenuProps) {
  const items = [
    ['reminder', isRepeating ? Repeat : Bell, '_.reminders.title'],
    ['lists', List, '_.lists.title'],
    ['tags', Hash, '_.tags.title'],
    ['archive', Archive, '_.buttons.archive'],
  ] as const;
  return items.map(([dialog, Icon, text]) => (
    <DropdownMenu.Item key={dialog} icon={<Icon aria-hidden />} onClick={() => onChoose(dialog)}>
      <FormattedMessage id={text} />
    </DropdownMenu.Item>
  ));
}
