/*
 * Passes an A/B service down the React tree as two functions, one that reads its experiments and
 * one that subscribes to updates. Outside a provider, consumers get an empty list and a
 * subscription that does nothing.
 */
import { createContext, type ReactNode, useMemo } from 'react';

interface AbExperiment {
  name: string;
  properties: Record<string, unknown>;
}

interface AbService {
  readonly experiments: readonly AbExperiment[];
  onExperimentsUpdate(listener: () => void): () => void;
}

interface AbServiceContextValue {
  getExperiments(): readonly AbExperiment[];
  onChange(listener: () => void): () => void;
}

export const AbServiceContext = createContext<AbServiceContextValue>({
  getExperiments: () => [],
  onChange: () => () => {},
});

export function AbServiceProvider({ abService, children }: { abService: AbService; children?: ReactNode }) {
  const value = useMemo<AbServiceContextValue>(
    () => ({
      // Read on each call, so a listener that calls this again gets the service's current list.
      getExperiments: () => abService.experiments,
      onChange: (listener) => abService.onExperimentsUpdate(listener),
    }),
    [abService],
  );
  return <AbServiceContext value={value}>{children}</AbServiceContext>;
}
