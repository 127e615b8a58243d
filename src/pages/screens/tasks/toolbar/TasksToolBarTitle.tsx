import { type Ref, useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import './TasksToolBarTitle.css';

/** Milliseconds without a key after which the typed name is kept. */
const RENAME_DEBOUNCE_MS = 1000;

interface TasksToolBarTitleProps {
  title: string;
  isReadonly?: boolean | undefined;
  /** May refuse: the stored title then stands again as soon as the field is left. */
  updateTitle?: ((title: string, isLeaving: boolean) => void) | undefined;
  ref?: Ref<HTMLElement> | undefined;
}

/** The name of the shown view, which can be typed over where it is the user's own. Give it the view's id as its key. */
export function TasksToolBarTitle({ title, isReadonly = false, updateTitle, ref }: TasksToolBarTitleProps) {
  const { formatMessage } = useI18n();
  /** Null while the stored title stands. */
  const [typed, setTyped] = useState<string | null>(null);
  const pending = useRef<string>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const commit = (isLeaving: boolean) => {
    clearTimeout(timer.current);
    const text = pending.current?.trim();
    pending.current = undefined;
    if (text) updateTitle?.(text, isLeaving);
  };
  const commitPending = useStableCallback(() => commit(false));
  useEffect(() => {
    addEventListener('pagehide', commitPending);
    return () => removeEventListener('pagehide', commitPending);
  }, [commitPending]);
  // Leaving the view by a key or a link gives up what was still being typed.
  useUnmount(() => clearTimeout(timer.current));
  useEffect(() => {
    if (!isReadonly) return;
    clearTimeout(timer.current);
    pending.current = undefined;
    setTyped(null);
  }, [isReadonly]);

  if (isReadonly) {
    return (
      <span ref={ref} className="TasksToolBarTitle u-cut" dir="auto" data-private="lipsum">
        {title}
      </span>
    );
  }
  return (
    <input
      ref={ref as Ref<HTMLInputElement>}
      className="TasksToolBarTitle TasksToolBarTitle--isEditable"
      dir="auto"
      aria-label={formatMessage('_.tableView.columns.title')}
      data-private="lipsum"
      value={typed ?? title}
      onChange={({ target: { value } }) => {
        setTyped(value);
        pending.current = value;
        clearTimeout(timer.current);
        timer.current = setTimeout(commitPending, RENAME_DEBOUNCE_MS);
      }}
      onBlur={() => {
        if (typed !== null) pending.current = typed;
        commit(true);
        setTyped(null);
      }}
    />
  );
}
