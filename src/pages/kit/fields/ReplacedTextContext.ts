import { createContext } from 'react';

/** Tells the user that another text has taken the place of the one that they were typing in the focused field. */
export const ReplacedTextContext = createContext<() => void>(() => {});
