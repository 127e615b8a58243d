import { createContext, type ReactNode, useContext, useMemo, useState } from 'react';

interface MondayToggle {
  /** The user has read how to connect monday.com, and the tab that asked for it should begin to connect. */
  readonly togglePending: boolean;
  readonly setToggleOn: () => void;
  readonly initToggle: () => void;
}

const MondayToggleContext = createContext<MondayToggle | null>(null);

export function MondayToggleProvider({ children }: { children: ReactNode }) {
  const [togglePending, setTogglePending] = useState(false);
  const value = useMemo(
    () => ({
      togglePending,
      setToggleOn: () => setTogglePending(true),
      initToggle: () => setTogglePending(false),
    }),
    [togglePending],
  );
  return <MondayToggleContext value={value}>{children}</MondayToggleContext>;
}

export function useMondayToggle(): MondayToggle {
  const toggle = useContext(MondayToggleContext);
  if (!toggle) throw new Error('useMondayToggle hook must be used within a MondayToggleProvider component');
  return toggle;
}
