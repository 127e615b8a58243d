import { useAtomValue, useSetAtom } from 'jotai';
import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { DropdownMenuList } from '../../../kit/menus/dropdown/DropdownMenuList';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { customFieldFilterToggleAtom, otherCustomFieldsAtom } from './customFieldFilterAtoms';
import './ListFilter.css';

const OFFSET = 6;

/** Adds the pill of another field of the board. */
export function TasksRouteCustomFieldFiltersPlusButton({ boardId }: { boardId: string }) {
  const { formatMessage } = useI18n();
  const fields = useAtomValue(otherCustomFieldsAtom(boardId));
  const toggle = useSetAtom(customFieldFilterToggleAtom);
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  if (fields.length === 0) return null;
  const label = formatMessage('_.filters.label');
  return (
    <>
      <IconButton
        ref={button}
        className="u-on-image"
        aria-label={label}
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Plus aria-hidden />
      </IconButton>
      <PickerPopover
        from={button}
        isVisible={isOpen}
        offset={OFFSET}
        label={label}
        onClose={() => setIsOpen(false)}
      >
        <div className="ListFilter">
          <DropdownMenuList takesFocus="always">
            {fields.map(({ id, name }) => (
              <DropdownMenuItem
                key={id}
                isClickable
                onClick={() => {
                  setIsOpen(false);
                  toggle(id);
                }}
              >
                <span dir="auto" data-private="lipsum">
                  {name}
                </span>
              </DropdownMenuItem>
            ))}
          </DropdownMenuList>
        </div>
      </PickerPopover>
    </>
  );
}
