import type { ReactNode } from 'react';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import { DropdownMenuList } from '../../kit/menus/dropdown/DropdownMenuList';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import './PickerFrame.css';

/** A `CardMenu` with the width of the pickers. The children are its `CardMenuTab` elements. */
export function PickerFrame({ active, children }: { active: string; children: ReactNode }) {
  return (
    <div className="PickerFrame">
      <CardMenu active={active}>{children}</CardMenu>
    </div>
  );
}

/** The scrollable rows of one page of a picker. */
export function PickerRows({ takesFocus, children }: { takesFocus?: boolean; children: ReactNode }) {
  return (
    <SimpleScrollView className="PickerFrame__rows">
      <DropdownMenuList takesFocus={takesFocus ? 'always' : undefined}>{children}</DropdownMenuList>
    </SimpleScrollView>
  );
}
