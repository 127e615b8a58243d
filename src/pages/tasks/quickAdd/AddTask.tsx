import { Plus } from 'lucide-react';
import { lazy, Suspense, useEffect, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { classNames } from '../../kit/fields/classNames';
import type { NewTaskInput } from './NewTaskInput';
import './AddTask.css';

/** The editor is as large as the rest of the view together. */
const loadField = () =>
  import('./SmartTypeField').then(({ SmartTypeField }) => ({ default: SmartTypeField }));
const SmartTypeField = lazy(loadField);

type InputState = 'inactive' | 'textfield' | 'full';

interface AddTaskProps {
  disabled?: boolean | undefined;
  onAdd: (task: NewTaskInput) => void;
  /** Without it, several pasted lines stay one text. */
  onAddMultiline?: ((input: { lines: readonly string[] }) => void) | undefined;
  initialCategoryId?: string | null | undefined;
  /** Otherwise the tools come with the first letter. */
  showToolbarWhenFocused?: boolean | undefined;
}

/** The bar below a list: a press or Enter opens the field, and each further Enter adds a task. */
export function AddTask({
  disabled = false,
  onAdd,
  onAddMultiline,
  initialCategoryId = null,
  showToolbarWhenFocused = false,
}: AddTaskProps) {
  const [inputState, setInputState] = useState<InputState>('inactive');
  const trigger = useRef<HTMLButtonElement>(null);
  // By the time somebody wants to type, it is here.
  useEffect(() => {
    const idle = requestIdleCallback(() => void loadField());
    return () => cancelIdleCallback(idle);
  }, []);

  const openState = showToolbarWhenFocused ? 'full' : 'textfield';
  const line = (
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
  );
  return (
    <div className={classNames('AddTask', inputState !== 'inactive' && 'AddTask--isActive')}>
      {inputState === 'inactive' ? (
        line
      ) : (
        <Suspense fallback={line}>
          <SmartTypeField
            initialCategoryId={initialCategoryId}
            isToolbarVisible={inputState === 'full'}
            onActivate={() => setInputState('full')}
            onDeactivate={() => setInputState(openState)}
            onDismiss={() => setInputState('inactive')}
            onAdd={onAdd}
            onAddMultiline={onAddMultiline}
          />
        </Suspense>
      )}
    </div>
  );
}
