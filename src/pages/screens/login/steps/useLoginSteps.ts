import { useState } from 'react';

export type LoginStep = 'main' | 'existingUser' | 'code' | 'newUser' | 'forgotPassword';

interface State {
  steps: readonly LoginStep[];
  /** Of the shown one. */
  index: number;
}

/** Steps lie side by side as they were taken; after going back they stay until another way is chosen. */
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
