/*
 * Offers the fields that can still get a filter pill in a popover menu, and adds a pill for the
 * one that is clicked. The picker takes groups of fields, so it can serve several boards with a
 * heading for each, while the single-board button passes one group without a heading. The pills
 * live in a shared atom: adding one there takes the field out of the list that the single-board
 * button reads.
 */
import { useAtomValue, useSetAtom } from 'jotai';
import { Plus } from 'lucide-react';
import { Fragment, type ReactNode, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { DropdownMenuList } from '../../../kit/menus/dropdown/DropdownMenuList';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { customFieldFilterToggleAtom, otherCustomFieldsAtom } from './customFieldFilterAtoms';
import './ListFilter.css';

const OFFSET = 6;

/** Adds the pill of another field of the board. */
export function TasksRouteCustomFieldFiltersPlusButton({ boardId }: { boardId: string }) {
  return (
    <FilterPillPicker groups={[{ id: boardId, fields: useAtomValue(otherCustomFieldsAtom(boardId)) }]} />
  );
}

interface FieldGroup {
  /**
   * Serves as the React key of the group, so it must be unique among the groups.
   */
  readonly id: string;
  /** Names the board, for views of several boards. */
  readonly heading?: ReactNode;
  /**
   * Should hold only fields without a pill, because choosing one toggles it: a field that already
   * had a pill would lose it.
   */
  readonly fields: readonly CustomFieldRecord[];
}

/** The button that lists the fields without a pill, and adds the pill of the chosen one. */
export function FilterPillPicker({ groups }: { groups: readonly FieldGroup[] }) {
  const { formatMessage } = useI18n();
  const toggle = useSetAtom(customFieldFilterToggleAtom);
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // With nothing left to add there is no button at all. A single group with a field is enough to
  // keep it, and empty groups then show no heading in the menu.
  if (groups.every(({ fields }) => fields.length === 0)) return null;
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
            {groups.map(({ id: groupId, heading, fields }) => (
              <Fragment key={groupId}>
                {fields.length > 0 && heading}
                {fields.map(({ id, name }) => (
                  <DropdownMenuItem
                    key={id}
                    isClickable
                    onClick={() => {
                      // The menu closes first because the toggle can empty the groups. The picker
                      // then renders null but stays mounted, and an open state left behind would
                      // show the popover again as soon as a field becomes available.
                      setIsOpen(false);
                      toggle(id);
                    }}
                  >
                    <span dir="auto" data-private="lipsum">
                      {name}
                    </span>
                  </DropdownMenuItem>
                ))}
              </Fragment>
            ))}
          </DropdownMenuList>
        </div>
      </PickerPopover>
    </>
  );
}
