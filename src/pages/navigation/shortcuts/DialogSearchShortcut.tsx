import { useContext, useMemo } from 'react';
import { UserSearchContext } from '../../data/search/UserSearchContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { useBackdropModalClose } from '../../kit/modals/BackdropModalContext';
import { GLOBAL_KEYBOARD_SHORTCUTS } from './GLOBAL_KEYBOARD_SHORTCUTS';

/**
 * Makes the search's shortcut work in the enclosing dialog, which disables the application-wide shortcuts. The dialog
 * closes, and the search opens. Use it only in dialogs that save what the user was typing when they close.
 */
export function DialogSearchShortcut() {
  const search = useContext(UserSearchContext);
  const close = useBackdropModalClose();
  const open = useStableCallback(() => {
    if (!search || !close) return 'not-handled';
    // The search takes the focus first, so that what the user types next can't end up in the closing dialog.
    search.openRequests.emit();
    close();
  });
  const shortcut = useKeyboardShortcut(GLOBAL_KEYBOARD_SHORTCUTS.OPEN_SEARCH, open);
  return <KeyboardShortcutsGlobal shortcuts={useMemo(() => [shortcut], [shortcut])} />;
}
