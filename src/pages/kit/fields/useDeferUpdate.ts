import { useContext, useEffect, useState } from 'react';
import { usePendingWrite } from '../hooks/usePendingWrite';
import { useStableCallback } from '../hooks/useStableCallback';
import { FieldNoticeContext } from './FieldNoticeContext';

/** Milliseconds between the last edit and the commit. */
export const DEFER_COMMIT_DEBOUNCE = 1000;
/** Milliseconds after which a text is committed although the user goes on typing. */
export const DEFER_COMMIT_MAX_WAIT = 3000;

export interface DeferredText {
  storedValue: string;
  /** When the service stored `storedValue`. */
  updateTime: number | null | undefined;
  /** When this turns false, for example because the card is archived, the text typed until then is committed. */
  isEditable?: boolean | undefined;
  isValid: (value: string) => boolean;
  /** Returns the stored form of a committed text, which must not replace it while the user types. */
  toStored?: ((text: string) => string) | undefined;
  /**
   * If another text was stored while the user typed, `outdatedTime` is the update time of the text that the user
   * started from.
   */
  onCommit: (value: string, outdatedTime?: number) => void;
}

interface Edit {
  text: string;
  /** What was stored at the first key since the last commit. Null if the text has been committed. */
  original: { text: string; updateTime: number } | null;
}

function trim(text: string): string {
  return text.trim();
}

/**
 * Holds a field's text and commits it after a pause in typing, every few seconds while there is no pause, on
 * `flush`, on unmount and on page unload. Unless there is uncommitted text, the field follows `storedValue`, even
 * while it is focused: a stale text would overwrite another device's with the next key. This is the default for
 * fields that edit a record.
 */
export function useDeferUpdate({
  storedValue,
  updateTime,
  isEditable = true,
  isValid,
  toStored = trim,
  onCommit,
}: DeferredText) {
  const [edit, setEdit] = useState<Edit | null>(null);
  const [lastStoredValue, setLastStoredValue] = useState(storedValue);
  const [replacementCount, setReplacementCount] = useState(0);
  const pending = usePendingWrite();
  const isStored = (text: string) => toStored(text) === toStored(storedValue);
  const original = edit?.original;
  const outdatedTime = original && !isStored(original.text) ? original.updateTime : undefined;
  const commit = useStableCallback((text: string) => onCommit(text, outdatedTime));

  if (storedValue !== lastStoredValue) {
    setLastStoredValue(storedValue);
    // If the commit has only trimmed the text, the space that the user has just typed must stay.
    if (edit && !original && !isStored(edit.text)) {
      setEdit(null);
      setReplacementCount(replacementCount + 1);
    }
  }
  const showNotice = useContext(FieldNoticeContext);
  useEffect(() => {
    if (replacementCount > 0) showNotice({ type: 'replaced' });
  }, [replacementCount, showNotice]);

  const flush = useStableCallback(() => {
    pending.flush();
    setEdit(null);
  });
  useEffect(() => {
    if (!isEditable) flush();
  }, [isEditable, flush]);

  return {
    value: edit?.text ?? storedValue,
    setValue(text: string): void {
      setEdit((last) => ({
        text,
        original: last?.original ?? { text: last?.text ?? storedValue, updateTime: updateTime ?? 0 },
      }));
      if (!isValid(text)) {
        pending.cancel();
        return;
      }
      const write = () => {
        commit(text);
        setEdit({ text, original: null });
      };
      // The service returns each outdated text in a notification, so a single one must contain it all.
      const maxWait = outdatedTime === undefined ? DEFER_COMMIT_MAX_WAIT : undefined;
      pending.schedule(write, DEFER_COMMIT_DEBOUNCE, maxWait);
    },
    /** Call on blur. Commits the pending text; invalid text is replaced with the stored value. */
    flush,
    /** Drops what the user has typed since the last commit. */
    discard(): void {
      pending.cancel();
      setEdit(null);
    },
  };
}
