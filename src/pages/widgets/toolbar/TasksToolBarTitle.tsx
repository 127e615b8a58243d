import { type Ref, useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { DEFER_COMMIT_DEBOUNCE, DEFER_COMMIT_MAX_WAIT } from '../../kit/fields/useDeferUpdate';
import { leaveFieldWithKey, NAME_FRAME_PROPS } from '../../kit/focus/fieldFrame';
import { usePendingWrite } from '../../kit/hooks/usePendingWrite';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import './TasksToolBarTitle.css';

export interface TasksToolBarTitleProps {
  title: string;
  /** Identifies the list, board or view that has this title. Typed text never carries over to another key. */
  titleKey: string;
  maxLength?: number | undefined;
  /** Becoming read-only ends an edit and commits its text, without calling `onEditEnd`. */
  isReadonly?: boolean | undefined;
  /**
   * Called with the trimmed, non-empty text after a pause in typing, every few seconds without one, on blur, on
   * unmount and on quit. If the owner rejects the text, the field shows `title` again after blur. When omitted, the
   * title is read-only.
   */
  updateTitle?: ((title: string, titleKey: string) => void) | undefined;
  onEditStart?: (() => void) | undefined;
  /** Called on blur, before the final `updateTitle`. */
  onEditEnd?: (() => void) | undefined;
}

type TitleProps = TasksToolBarTitleProps & { ref?: Ref<HTMLElement> | undefined };

/** The name of the current view, editable in place. */
export function TasksToolBarTitle(props: TitleProps) {
  return <Title key={props.titleKey} {...props} />;
}

function Title({
  title,
  titleKey,
  maxLength,
  updateTitle,
  isReadonly = false,
  onEditStart,
  onEditEnd,
  ref,
}: TitleProps) {
  const { formatMessage } = useI18n();
  const isEditable = !isReadonly && updateTitle !== undefined;
  /** Null while the field shows the stored title. */
  const [typed, setTyped] = useState<{ text: string; isCommitted: boolean } | null>(null);
  const [lastTitle, setLastTitle] = useState(title);
  if (title !== lastTitle) {
    setLastTitle(title);
    // Committed text gives way to another device's title, or blur would write it again. If the commit has
    // only trimmed the text, the space that the user has just typed must stay.
    if (typed?.isCommitted && title.normalize() !== typed.text.trim().normalize()) setTyped(null);
  }
  const pendingWrite = usePendingWrite();
  const commit = useStableCallback((text: string) => {
    if (text.trim()) updateTitle?.(text.trim(), titleKey);
  });
  useEffect(() => {
    if (isEditable) return;
    // The service returns a text that it refuses, for example because the user may no longer rename the board.
    pendingWrite.flush();
    setTyped(null);
  }, [isEditable, pendingWrite]);

  if (!isEditable) {
    return (
      <span ref={ref} className="TasksToolBarTitle u-cut" dir="auto" data-private="lipsum">
        {title}
      </span>
    );
  }
  return (
    <span className="TasksToolBarTitle TasksToolBarTitle--isEditable" {...NAME_FRAME_PROPS}>
      <input
        ref={ref as Ref<HTMLInputElement>}
        className="TasksToolBarTitle__input"
        dir="auto"
        aria-label={formatMessage('_.tableView.columns.title')}
        data-private="lipsum"
        maxLength={maxLength}
        value={typed?.text ?? title}
        onFocus={() => onEditStart?.()}
        onChange={({ target: { value } }) => {
          setTyped({ text: value, isCommitted: false });
          const write = () => {
            setTyped({ text: value, isCommitted: true });
            commit(value);
          };
          pendingWrite.schedule(write, DEFER_COMMIT_DEBOUNCE, DEFER_COMMIT_MAX_WAIT);
        }}
        onKeyDown={leaveFieldWithKey}
        onBlur={() => {
          onEditEnd?.();
          pendingWrite.cancel();
          // Commits even if the debounce already did, so that the owner can now report a rejected title.
          if (typed !== null) commit(typed.text);
          setTyped(null);
        }}
      />
    </span>
  );
}
