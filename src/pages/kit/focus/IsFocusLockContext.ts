import { createContext } from 'react';

/** Whether popovers keep the focus inside themselves: toolbars say so while one of theirs is open. */
export const IsFocusLockContext = createContext(false);
