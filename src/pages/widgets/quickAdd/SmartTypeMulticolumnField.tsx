import {
  type ComponentProps,
  type FocusEvent,
  type KeyboardEvent,
  type ReactNode,
  type Ref,
  type RefObject,
  useRef,
  useState,
} from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_NOTE_MAX_LENGTH } from '../../../model/config/limits';
import { useKeepItemDraft } from '../../data/settings/newItemDrafts';
import { useSubmitOnLeave } from '../../data/store/useSubmitOnLeave';
import { usePasteMultiline } from '../../kit/fields/usePasteMultiline';
import { useTruncateInput } from '../../kit/fields/useTruncateInput';
import { useOnInteractionOutside } from '../../kit/overlays/useOnInteractionOutside';
import { MaxLengthPlugin } from '../smartType/MaxLengthPlugin';
import { OnPastePlugin } from '../smartType/OnPastePlugin';
import { SmartTypeTextField, type SmartTypeTextFieldHandle } from '../smartType/SmartTypeTextField';
import { PastedLines } from './PastedLines';
import { type SmartTypeBar, SmartTypeLine } from './SmartTypeMulticolumn';
import './SmartTypeMulticolumnField.css';

interface SmartTypeMulticolumnFieldProps
  extends Pick<ComponentProps<typeof SmartTypeTextField>, 'nodes' | 'onSubmit'> {
  bar: SmartTypeBar;
  /** The root element, as an anchor for popovers. */
  ref?: Ref<HTMLDivElement> | undefined;
  editorRef: RefObject<SmartTypeTextFieldHandle | null>;
  /** Defaults to the text of the bar's trigger. */
  placeholder?: string | undefined;
  /**
   * Limits a single line. Several pasted lines may be longer, because a title that is too long is also kept in the note.
   */
  maxLength: number;
  onChange?: ((text: string) => void) | undefined;
  /** Replaces the plus icon before the text. */
  startAdornment?: ReactNode;
  endAdornment?: ReactNode;
  /** The buttons below the text, usually `SmartTypeTool` elements. */
  toolbar?: ReactNode;
  /** Passed only while a popover of the field is open. Escape and clicks outside the field call it. */
  onClosePopover?: (() => void) | undefined;
  /** When omitted, several pasted lines stay one text. */
  onAddLines?: ((lines: readonly string[]) => void) | undefined;
  /** Editor plugins. */
  children?: ReactNode;
}

/**
 * The open state of a quick-add bar: the editor, the toolbar, multi-line paste and the rules for closing. The
 * owner clears the editor after adding. Import this file only from a lazily loaded field module.
 */
export function SmartTypeMulticolumnField({
  bar,
  ref,
  editorRef,
  nodes,
  placeholder,
  maxLength,
  onChange,
  onSubmit,
  startAdornment,
  endAdornment,
  toolbar,
  onClosePopover,
  onAddLines,
  children,
}: SmartTypeMulticolumnFieldProps) {
  const { formatMessage } = useI18n();
  const [text, setText] = useState('');
  /** The same text, for events that come right after Enter, before the cleared field has rendered. */
  const latestText = useRef('');
  const [lines, startPaste, stopPaste] = usePasteMultiline(text);
  const isMultiline = lines.length > 1;
  const returnFocus = () => editorRef.current?.focus();

  const insideMarks = useOnInteractionOutside(() => {
    onClosePopover?.();
    if (latestText.current.trim()) bar.onDeactivate();
    else bar.onDismiss();
  });
  const truncate = useTruncateInput();
  const submit = (typed: string) => onSubmit(truncate(typed, TASK_NOTE_MAX_LENGTH));
  const addLines = () => onAddLines?.(lines.map((line) => truncate(line, TASK_NOTE_MAX_LENGTH)));
  const isOfferingLines = isMultiline && onAddLines !== undefined;
  const acceptLines = () => {
    addLines();
    returnFocus();
  };
  const setRejected = useSubmitOnLeave(() => {
    const typed = latestText.current.trim();
    if (typed.length > maxLength && isOfferingLines) addLines();
    else if (typed) submit(latestText.current);
  });
  const keepDraft = useKeepItemDraft(bar.place);

  const handleChange = (next: string) => {
    latestText.current = next;
    setRejected(false);
    keepDraft(next);
    setText(next);
    if (next && bar.inputState !== 'full') bar.onActivate();
    onChange?.(next);
  };
  const handleFocus = (event: FocusEvent) => {
    insideMarks.onFocus(event);
    if (event.target === event.currentTarget) returnFocus();
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || event.nativeEvent.isComposing) return;
    // The toolbar's dialogs are rendered in portals and handle Escape themselves.
    if (!onClosePopover && !event.currentTarget.contains(event.target as Node)) return;
    event.stopPropagation();
    if (event.defaultPrevented) return;
    if (onClosePopover) {
      onClosePopover();
      returnFocus();
    } else if (latestText.current.trim()) {
      setRejected(true);
      keepDraft('');
    } else bar.onLeave();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the element only forwards the focus to the editor.
    <div
      {...insideMarks}
      ref={ref}
      className="SmartTypeMulticolumnField"
      tabIndex={-1}
      onFocus={handleFocus}
      onKeyDown={handleKeyDown}
    >
      <SmartTypeLine startAdornment={startAdornment}>
        <SmartTypeTextField
          ref={editorRef}
          nodes={nodes}
          placeholder={placeholder ?? formatMessage('SmartTypeNewTaskModal.buttons.addTask')}
          takeEarlyInput={bar.takeEarlyInput}
          onChange={handleChange}
          onSubmit={(typed) => (isOfferingLines ? acceptLines() : submit(typed))}
        >
          <MaxLengthPlugin maxLength={maxLength} allowsLines={onAddLines !== undefined} />
          <OnPastePlugin onPaste={startPaste} />
          {children}
        </SmartTypeTextField>
        {endAdornment}
      </SmartTypeLine>
      {toolbar && bar.inputState === 'full' && !isMultiline && (
        <div className="SmartTypeMulticolumnField__tools">{toolbar}</div>
      )}
      {isOfferingLines && (
        <div className="SmartTypeMulticolumnField__tools">
          <PastedLines
            count={lines.length}
            onAdd={acceptLines}
            onClose={() => {
              stopPaste();
              returnFocus();
            }}
          />
        </div>
      )}
    </div>
  );
}
