import { Plus } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { captureException } from '../../../model/utils/captureException';
import { useLostItemDraft } from '../../data/settings/newItemDrafts';
import { findNearestRow } from '../../kit/focus/currentRow';
import { isEditingKey } from '../../kit/focus/watchTyping';
import { type LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { TypeAheadContext } from '../../kit/keys/TypeAhead';
import { classNames } from '../../kit/utils/classNames';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { EarlyTextField } from './EarlyTextField';
import './SmartTypeMulticolumn.css';

/** The bar shows only its trigger ("inactive"), the editor ("textfield"), or the editor with its toolbar. */
type InputState = 'inactive' | 'textfield' | 'full';

/** Connects a field to the bar that contains it. A field passes it on to `SmartTypeMulticolumnField`. */
export interface SmartTypeBar {
  readonly place: string | undefined;
  readonly inputState: InputState;
  /**
   * Returns what was typed before a crash and while the field was loading, split at each Enter, and forgets it.
   */
  readonly takeEarlyInput: () => readonly string[];
  /** Shows the toolbar. */
  readonly onActivate: () => void;
  /** Returns to the state in which the bar opens, keeping the text. */
  readonly onDeactivate: () => void;
  /** Closes the bar and discards the field. */
  readonly onDismiss: () => void;
  /** Like `onDismiss`, but also moves the focus to the trigger. */
  readonly onLeave: () => void;
}

export interface SmartTypeBarOptions {
  /** Identifies the bar among all others, so that a half-typed text is in the same bar again after a crash. */
  place?: string | undefined;
  disabled?: boolean | undefined;
  /** By default the toolbar appears with the first character typed. */
  showToolbarWhenFocused?: boolean | undefined;
  /** With "column" and "table" the bar has no background or border until it is opened. */
  theme?: 'default' | 'column' | 'table' | undefined;
  onOpen?: (() => void) | undefined;
}

interface SmartTypeMulticolumnProps<Module> extends SmartTypeBarOptions {
  /** The module of the field. It is loaded separately, because the editor is as large as a whole view. */
  fieldModule: LazyModule<Module>;
  renderField: (module: Module, bar: SmartTypeBar) => ReactNode;
}

/**
 * The container of a quick-add bar: a trigger that opens a lazily loaded field. The container doesn't know
 * whether its field adds tasks or cards.
 */
export function SmartTypeMulticolumn<Module>({
  fieldModule,
  renderField,
  place,
  disabled = false,
  showToolbarWhenFocused = false,
  theme = 'default',
  onOpen,
}: SmartTypeMulticolumnProps<Module>) {
  const placeholder = useI18n().formatMessage('SmartTypeNewTaskModal.buttons.addTask');
  const draft = useLostItemDraft(place);
  const lostDraft = useRef(draft);
  const [inputState, setInputState] = useState<InputState>(draft && !disabled ? 'full' : 'inactive');
  const isActive = inputState !== 'inactive';
  const open = () => {
    setInputState(showToolbarWhenFocused ? 'full' : 'textfield');
    onOpen?.();
  };
  const root = useRef<HTMLDivElement>(null);
  const trigger = useRef<HTMLButtonElement>(null);
  const earlyInput = useRef<readonly string[]>([]);
  const typeAhead = useContext(TypeAheadContext);
  const field = useLazyModule(fieldModule, isActive);

  // Preloads the field on the first pointer move or key press, so that it is ready when the bar opens.
  useEffect(() => {
    const controller = new AbortController();
    const load = () => fieldModule.load().catch(captureException);
    for (const type of ['pointermove', 'keydown']) {
      window.addEventListener(type, load, { once: true, signal: controller.signal });
    }
    return () => controller.abort();
  }, [fieldModule]);

  useDeepLink('addtask', () => {
    // A view with columns has a bar in each column. Only the first enabled bar responds.
    const first = document.querySelector('.SmartTypeMulticolumn:not(.SmartTypeMulticolumn--disabled)');
    if (first !== root.current) return;
    if (isActive) root.current?.querySelector<HTMLElement>('textarea, [contenteditable]')?.focus();
    else open();
  });

  /** The trigger has the focus after a list was created and after Escape, when the user may go on typing. */
  const handleTriggerKeyDown = (event: KeyboardEvent) => {
    const { key, nativeEvent } = event;
    const isWithModifier = event.altKey || event.ctrlKey || event.metaKey || event.shiftKey;
    // The arrow keys lead back to the list. In a table, the bar is itself a row.
    if ((key === 'ArrowUp' || key === 'ArrowDown') && !isWithModifier && theme !== 'table') {
      event.preventDefault();
      findNearestRow(root.current)?.focus();
      return;
    }
    if (key.length !== 1 || key === ' ' || !isEditingKey(nativeEvent)) return;
    event.preventDefault();
    typeAhead.start(key);
    open();
  };

  const bar: SmartTypeBar = {
    place,
    inputState,
    takeEarlyInput() {
      const text = typeAhead.take() + earlyInput.current.join('\n');
      const lost = lostDraft.current;
      earlyInput.current = [];
      lostDraft.current = '';
      const [first, ...others] = text.split('\n');
      return lost || text ? [lost + first, ...others] : [];
    },
    onActivate: () => setInputState('full'),
    onDeactivate: open,
    onDismiss: () => setInputState('inactive'),
    onLeave() {
      flushSync(() => setInputState('inactive'));
      trigger.current?.focus();
    },
  };

  return (
    <div
      ref={root}
      className={classNames(
        'SmartTypeMulticolumn',
        theme === 'column' && 'SmartTypeMulticolumn--themeColumn',
        theme === 'table' && 'SmartTypeMulticolumn--themeTable',
        isActive && 'SmartTypeMulticolumn--isActive',
        disabled && 'SmartTypeMulticolumn--disabled',
      )}
    >
      {!isActive && (
        <button
          ref={trigger}
          type="button"
          className="SmartTypeMulticolumn__trigger"
          data-focus-fallback
          disabled={disabled}
          onKeyDown={handleTriggerKeyDown}
          onClick={open}
        >
          <Plus className="SmartTypeMulticolumn__icon" aria-hidden />
          <span className="u-cut">{placeholder}</span>
        </button>
      )}
      {isActive && !field && (
        <SmartTypeLine>
          <EarlyTextField
            placeholder={placeholder}
            onChange={(input) => {
              earlyInput.current = input;
            }}
            onLeave={bar.onLeave}
          />
        </SmartTypeLine>
      )}
      {isActive && field && renderField(field, bar)}
    </div>
  );
}

interface SmartTypeLineProps {
  /** Replaces the plus icon. */
  startAdornment?: ReactNode;
  children: ReactNode;
}

/** The row of an open bar that holds the text. */
export function SmartTypeLine({ startAdornment, children }: SmartTypeLineProps) {
  return (
    <div className="SmartTypeMulticolumn__line">
      {startAdornment ?? <Plus className="SmartTypeMulticolumn__icon" aria-hidden />}
      {children}
    </div>
  );
}
