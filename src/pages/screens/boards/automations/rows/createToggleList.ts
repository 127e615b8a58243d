import type { AutomationEntityRef } from '../../../../data/automations/BoardAutomation';

/** The checked references of a picker. */
export interface ToggleList {
  readonly references: readonly AutomationEntityRef[];
  readonly onToggle: (reference: AutomationEntityRef, isChecked: boolean) => void;
}

/** Keeps the order in which the references were checked. */
export function createToggleList(
  references: readonly AutomationEntityRef[],
  onChange: (references: readonly AutomationEntityRef[]) => void,
): ToggleList {
  return {
    references,
    onToggle(reference, isChecked) {
      const others = references.filter(({ id }) => id !== reference.id);
      onChange(isChecked ? [...others, reference] : others);
    },
  };
}
