/*
 * Shows an ellipsis button that opens a small menu with one switch in it. The owner holds the
 * setting and gets each change through the callback; the open state lives in the context menu
 * hook.
 */
import { Ellipsis } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { FilterToggle } from './FilterToggle';

interface FilterOnlyDueMenuProps {
  onlyDue: boolean;
  onChange: (onlyDue: boolean) => void;
}

/** The menu in the calendar's header, with the switch that ignores start dates. */
export function FilterOnlyDueMenu({ onlyDue, onChange }: FilterOnlyDueMenuProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  // The switch speaks "y" and "n" while the owner uses a boolean, so both directions are mapped
  // here: true goes down as "y", and "n" comes back as false.
  return (
    <>
      <ButtonInlineText
        theme="secondary"
        aria-label={formatMessage('_.buttons.more-options')}
        aria-expanded={menu.isOpen}
        onClickNative={menu.open}
      >
        <Ellipsis aria-hidden />
      </ButtonInlineText>
      {menu.renderMenu(
        <FilterToggle
          text={formatMessage('_.filters.onlyDue')}
          value={onlyDue ? 'y' : 'n'}
          onChange={(value) => onChange(value === 'y')}
        />,
      )}
    </>
  );
}
