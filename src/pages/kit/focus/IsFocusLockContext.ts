import { createContext } from 'react';

/** Whether popovers should trap the focus. A toolbar sets this while one of its popovers is open. */
export const IsFocusLockContext = createContext(false);
