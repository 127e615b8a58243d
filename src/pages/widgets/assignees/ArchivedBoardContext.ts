import { createContext } from 'react';

/** The board whose archive is shown. The section of an archived card may be archived too, and is then not in the store. */
export const ArchivedBoardContext = createContext<string | null>(null);
