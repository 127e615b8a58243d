import { Ellipsis } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { FilterToggle } from './FilterToggle';

interface FilterOnlyDueMenuProps {
  onlyDue: boolean;
  onChange: (onlyDue: boolean) => void;
}

/** The button beside the calendar's arrows, with the switch that leaves start dates out of account. */
export function FilterOnlyDueMenu({ onlyDue, onChange }: FilterOnlyDueMenuProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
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
