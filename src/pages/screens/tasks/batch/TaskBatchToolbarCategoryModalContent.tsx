/*
 * Lists the categories in a dropdown at the button that opened it and reports the id of the one
 * picked. Visibility belongs to the parent: the close shortcut and a click outside merely call
 * onClose, and a pick calls only onCategoryPick.
 */
import { type RefObject, useEffect } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../../kit/keys/useKeyboardShortcut';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { belongsTo } from '../../../kit/overlays/layerOrigins';
import { useOutSideClick } from '../../../kit/overlays/useOutSideClick';
import './TaskBatchToolbarCategoryModalContent.css';

interface TaskBatchToolbarCategoryModalContentProps {
  isVisible: boolean;
  /** The button that toggles the menu. */
  fromRef: RefObject<HTMLElement | null>;
  onCategoryPick: (categoryId: string) => void;
  onClose: () => void;
}

/** A menu of the lists that the selected tasks can be moved to. */
export function TaskBatchToolbarCategoryModalContent({
  isVisible,
  fromRef,
  onCategoryPick,
  onClose,
}: TaskBatchToolbarCategoryModalContentProps) {
  const { categories } = useSyncCategories();
  // Takes effect through the override inside the menu, so that Escape closes the menu first and
  // batch mode only on the next press.
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, onClose);
  // Without a callback, clicks elsewhere do nothing while the menu is closed.
  useOutSideClick(fromRef, isVisible ? onClose : undefined);
  // Keeps the focus on the button or inside its menu while the menu is open.
  useEffect(() => {
    const button = fromRef.current;
    if (!isVisible || !button) return;
    // The menu's items count as belonging to the button, so moving among them is allowed. Focusing
    // the button fires this handler again, but then the target belongs and the handler stops
    // there.
    const keepFocus = ({ target }: FocusEvent) => {
      if (!belongsTo(target as Element, button)) button.focus();
    };
    document.addEventListener('focusin', keepFocus);
    return () => document.removeEventListener('focusin', keepFocus);
  }, [isVisible, fromRef]);
  return (
    <DropdownMenu from={fromRef} isVisible={isVisible} position="top" offset={18} animationDelay={0}>
      <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
        <h2 className="TaskBatchToolbarCategoryModalContent__title">
          <FormattedMessage id="TaskBatchToolbarCategoryModalContent.title" />
        </h2>
        {categories.map(({ id, name }) => (
          <DropdownMenu.Item key={id} onClick={() => onCategoryPick(id)}>
            <div className="u-cut" dir="auto" data-private="lipsum">
              {name}
            </div>
          </DropdownMenu.Item>
        ))}
      </KeyboardShortcutsGlobalOverride>
    </DropdownMenu>
  );
}
