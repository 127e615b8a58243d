import { useState } from 'react';

export type LoginStep = 'main' | 'existingUser' | 'code' | 'newUser' | 'forgotPassword';

interface State {
  steps: readonly LoginStep[];
  /** The index of the visible step. */
  index: number;
}

/** The history of visited steps. After going back, later steps are kept until the next `goTo`. */
export function useLoginSteps() {
  const [{ steps, index }, setState] = useState<State>({ steps: ['main'], index: 0 });
  return {
    steps,
    step: steps[index] ?? 'main',
    goTo: (next: LoginStep) =>
      setState((last) => {
        if (last.steps[last.index] === next) return last;
        return { steps: [...last.steps.slice(0, last.index + 1), next], index: last.index + 1 };
      }),
    goToStart: () => setState((last) => ({ ...last, index: 0 })),
  };
}
