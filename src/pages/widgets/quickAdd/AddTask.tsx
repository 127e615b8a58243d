import { Plus } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { captureException } from '../../../model/utils/captureException';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { classNames } from '../../kit/utils/classNames';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { EarlyTaskField } from './EarlyTaskField';
import type { NewTaskInput } from './NewTaskInput';
import './AddTask.css';

/** The editor is as large as the rest of the view together. */
const fieldModule = new LazyModule(() => import('./SmartTypeField'));

type InputState = 'inactive' | 'textfield' | 'full';

interface AddTaskProps {
  disabled?: boolean | undefined;
  /** The task must be made with the given id: a date that is found only after Enter is put on it. */
  onAdd: (task: NewTaskInput) => void;
  /** Without it, several pasted lines stay one text. */
  onAddMultiline?: ((input: { lines: readonly string[] }) => void) | undefined;
  initialCategoryId?: string | null | undefined;
  /** Otherwise the tools come with the first letter. */
  showToolbarWhenFocused?: boolean | undefined;
  /** "column" is only a line of text until it is opened, and then a card. */
  theme?: 'default' | 'column' | undefined;
}

/** The bar below a list: a press or Enter opens the field, and each further Enter adds a task. */
export function AddTask({
  disabled = false,
  onAdd,
  onAddMultiline,
  initialCategoryId = null,
  showToolbarWhenFocused = false,
  theme = 'default',
}: AddTaskProps) {
  const [inputState, setInputState] = useState<InputState>('inactive');
  const isActive = inputState !== 'inactive';
  const openState = showToolbarWhenFocused ? 'full' : 'textfield';
  const bar = useRef<HTMLDivElement>(null);
  const trigger = useRef<HTMLButtonElement>(null);
  const earlyInput = useRef<readonly string[]>([]);
  const field = useLazyModule(fieldModule, isActive);

  // Fetched at the first sign of life: by the time somebody wants to type, it is here.
  useEffect(() => {
    const controller = new AbortController();
    const load = () => fieldModule.load().catch(captureException);
    for (const type of ['pointermove', 'keydown']) {
      window.addEventListener(type, load, { once: true, signal: controller.signal });
    }
    return () => controller.abort();
  }, []);

  useDeepLink('addtask', () => {
    // A view in columns has a bar in each.
    if (document.querySelector('.AddTask:not(.AddTask--disabled)') !== bar.current) return;
    if (isActive) bar.current?.querySelector<HTMLElement>('textarea, [contenteditable]')?.focus();
    else setInputState(openState);
  });

  const takeEarlyInput = () => {
    const input = earlyInput.current;
    earlyInput.current = [];
    return input;
  };
  const leave = () => {
    flushSync(() => setInputState('inactive'));
    trigger.current?.focus();
  };

  return (
    <div
      ref={bar}
      className={classNames(
        'AddTask',
        theme === 'column' && 'AddTask--themeColumn',
        isActive && 'AddTask--isActive',
        disabled && 'AddTask--disabled',
      )}
    >
      {!isActive && (
        <button
          ref={trigger}
          type="button"
          className="AddTask__trigger"
          disabled={disabled}
          onClick={() => setInputState(openState)}
        >
          <Plus className="AddTask__icon" aria-hidden />
          <FormattedMessage id="SmartTypeNewTaskModal.buttons.addTask" />
        </button>
      )}
      {isActive && !field && (
        <EarlyTaskField
          onChange={(input) => {
            earlyInput.current = input;
          }}
        />
      )}
      {isActive && field && (
        <field.SmartTypeField
          initialCategoryId={initialCategoryId}
          isToolbarVisible={inputState === 'full'}
          bigToolbar={showToolbarWhenFocused}
          takeEarlyInput={takeEarlyInput}
          onActivate={() => setInputState('full')}
          onDeactivate={() => setInputState(openState)}
          onDismiss={() => setInputState('inactive')}
          onLeave={leave}
          onAdd={onAdd}
          onAddMultiline={onAddMultiline}
        />
      )}
    </div>
  );
}
