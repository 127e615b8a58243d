import { createContext } from 'react';

interface FilterContextValue {
  /** The ID of the entry whose side panel is open. */
  readonly selectedId: string | null;
  readonly setSelectedId: (id: string | null) => void;
  /** Closes the whole menu. */
  readonly close: () => void;
}

export const FilterContext = createContext<FilterContextValue>({
  selectedId: null,
  setSelectedId: () => {},
  close: () => {},
});
