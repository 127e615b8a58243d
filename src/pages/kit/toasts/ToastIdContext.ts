import { createContext } from 'react';

/** The ID of the toast that contains the component, or null outside toasts. */
export const ToastIdContext = createContext<string | null>(null);
