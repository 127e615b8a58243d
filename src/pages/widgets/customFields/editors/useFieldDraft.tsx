import { isEqual, isPlainObject } from 'es-toolkit';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useUnsaved } from '../../../data/settings/useUnsaved';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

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

/**
 * Like `useUnsaved`, but a draft gives way to a value that somebody else has entered since. Since others don't see a draft,
 * the user is told that it isn't saved.
 */
export function useFieldDraft<Draft>(
  key: string | undefined,
  value: unknown,
  getText: (draft: Draft) => string,
): readonly [Draft | null, (draft: Draft | null) => void] {
  const toasts = useMiniToastNotifications();
  const [kept, setKept] = useUnsaved<KeptDraft<Draft> | Draft>(key);
  const unsaved = findDraft(kept, value);
  const keep = (draft: Draft | null) => {
    setKept(draft === null ? null : { draft, value });
    if (draft === null || isEqual(draft, unsaved)) return;
    const name = <bdi data-private="lipsum">{getText(draft)}</bdi>;
    const message = <FormattedMessage id="AppDownloads.notSaved" values={{ name }} />;
    toasts.set({ ...briefNotification('ERROR', message), id: 'useFieldDraft' });
  };
  return [unsaved, keep];
}
