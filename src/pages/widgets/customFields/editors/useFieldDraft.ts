import { isEqual } from 'es-toolkit';
import { useUnsaved } from '../../../data/settings/useUnsaved';

interface KeptDraft<Draft> {
  readonly draft: Draft;
  /** The field's value when the draft was kept. */
  readonly value: unknown;
}

/** Like `useUnsaved`, but a draft gives way to a value that somebody else has entered since. */
export function useFieldDraft<Draft>(
  key: string | undefined,
  value: unknown,
): readonly [Draft | null, (draft: Draft | null) => void] {
  const [kept, keep] = useUnsaved<KeptDraft<Draft>>(key);
  const unsaved = kept && isEqual(kept.value, value) ? kept.draft : null;
  return [unsaved, (draft) => keep(draft === null ? null : { draft, value })];
}
