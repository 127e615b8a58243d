import { isEqual, isPlainObject } from 'es-toolkit';
import { useUnsaved } from '../../../data/settings/useUnsaved';

interface KeptDraft<Draft> {
  readonly draft: Draft;
  /** The field's value when the draft was kept. */
  readonly value: unknown;
}

function isKeptDraft<Draft>(kept: KeptDraft<Draft> | Draft): kept is KeptDraft<Draft> {
  return isPlainObject(kept) && 'draft' in kept;
}

/** Returns null if somebody has entered another value since the draft was kept. */
function findDraft<Draft>(kept: KeptDraft<Draft> | Draft | null, value: unknown): Draft | null {
  if (kept === null) return null;
  if (isKeptDraft(kept)) return isEqual(kept.value, value) ? kept.draft : null;
  // Earlier versions kept the draft alone.
  return value ? null : kept;
}

/** Like `useUnsaved`, but a draft gives way to a value that somebody else has entered since. */
export function useFieldDraft<Draft>(
  key: string | undefined,
  value: unknown,
): readonly [Draft | null, (draft: Draft | null) => void] {
  const [kept, keep] = useUnsaved<KeptDraft<Draft> | Draft>(key);
  return [findDraft(kept, value), (draft) => keep(draft === null ? null : { draft, value })];
}
