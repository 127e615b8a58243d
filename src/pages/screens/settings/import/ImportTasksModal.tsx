/*
 * Collects tasks from pasted text in a modal, lets the user untick some and choose a target, and
 * then hands the remaining titles to that target. Pasted lines go through the parser into local
 * state, from which the list, the titles and the enabled buttons are derived at each render.
 * Closing by way of the backdrop first consults the form, which can refuse while there are pasted
 * tasks; the form's own buttons close directly.
 */
import { ClipboardPaste } from 'lucide-react';
import { type ClipboardEvent, type Ref, useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { ButtonsBar } from '../../../kit/buttons/ButtonsBar';
import { FixedHeightList } from '../../../kit/lists/FixedHeightList';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import {
  type ClosableFormHandle,
  closeUnlessRefused,
  DiscardConfirmation,
} from '../../../kit/modals/DiscardConfirmation';
import type { ModalProps } from '../../../kit/modals/openModal';
import { Select } from '../../../kit/selects/Select';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { TaskItemCheckbox } from '../../../widgets/checkbox/TaskItemCheckbox';
import { type PastedTask, parseImportTasksModalPastedString } from './parseImportTasksModalPastedString';
import { useImportTargets } from './useImportTargets';
import './ImportTasksModal.css';

const ROW_HEIGHT = 36;
/**
 * The handlers below compare with these ids as plain strings, so the type checker wouldn't notice
 * if one were renamed only here.
 */
const BUTTONS = ['cancel', 'addTasks'];

/** Turns the lines of a pasted text into tasks or cards. */
export function ImportTasksModal({ isVisible, onClose }: ModalProps) {
  // Gives the outer modal access to the form's `DiscardConfirmation`, which decides whether
  // closing needs a question first.
  const form = useRef<ClosableFormHandle>(null);
  return (
    <BackdropCardModal
      isVisible={isVisible}
      onClose={() => closeUnlessRefused(form.current, () => onClose())}
    >
      <ImportTasksModalContent ref={form} onClose={() => onClose()} />
    </BackdropCardModal>
  );
}

interface ImportTasksModalContentProps {
  /**
   * Passed through to `DiscardConfirmation`; the content itself doesn't use it.
   */
  ref: Ref<ClosableFormHandle>;
  onClose: () => void;
}

function ImportTasksModalContent({ ref, onClose }: ImportTasksModalContentProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const targets = useImportTargets();
  const [tasks, setTasks] = useState<readonly PastedTask[]>([]);
  // Stays `null` until the user picks a target, so the first one applies by default.
  const [targetId, setTargetId] = useState<string | null>(null);
  // Looked up at each render, so a chosen target that disappears from the list is replaced by the
  // first one. With no targets at all this is `undefined`, and the add button is disabled.
  const target = targets.find(({ value }) => value === targetId) ?? targets[0];
  // Filters and maps in one step, keeping the order and any repeated titles: ticked "milk",
  // unticked "bread" and ticked "eggs" give "milk" and "eggs".
  const titles = tasks.flatMap(({ title, shouldBeImported }) => (shouldBeImported ? [title] : []));

  const addTasks = () => {
    target?.importTitles(titles);
    // The list that received the tasks may not be the one on the screen.
    toasts.set(briefNotification('ACTION', <FormattedMessage id="useSyncExternalImport.import-success" />));
  };
  // Sits on the wrapper, so pastes bubble up to it both from the empty state and from the list
  // that later replaces it.
  const paste = (event: ClipboardEvent) => {
    event.preventDefault();
    // Has to be read here and not inside the state updater, because the clipboard data is only
    // readable while the event is being handled.
    const pasted = parseImportTasksModalPastedString(event.clipboardData.getData('text/plain'));
    // Adds to what is there: pasting three lines and then two gives five rows, and the first three
    // keep their index and their tick.
    setTasks((current) => [...current, ...pasted]);
  };
  // Tasks are identified by position, since two lines may have the same title. This works, as do
  // the index keys of the list, because rows are only ever added at the end; removing or sorting
  // them would call for real ids.
  const toggle = (index: number, shouldBeImported: boolean) =>
    setTasks((current) => current.map((task, at) => (at === index ? { ...task, shouldBeImported } : task)));
  // Any pasted task counts as a modification, even if all of them are unticked, so closing by way
  // of the backdrop may still ask.
  return (
    <CardModalContent>
      <div className="ImportTasksModalContent" onPaste={paste}>
        <CardModalContentHeader>{formatMessage('ImportTasksModalContent.title')}</CardModalContentHeader>
        {tasks.length === 0 ? (
          // biome-ignore lint/a11y/useSemanticElements: a text area would also accept typing
          <div
            className="ImportTasksModalContent__empty"
            role="group"
            // biome-ignore lint/a11y/noNoninteractiveTabindex: the browser pastes into the focused element
            tabIndex={0}
            data-autofocus
          >
            <ClipboardPaste aria-hidden />
            {formatMessage('ImportTasksModalContent.emptyState.text')}
          </div>
        ) : (
          <FixedHeightList
            className="ImportTasksModalContent__tasks"
            items={tasks.map((task, index) => ({ ...task, index }))}
            rowHeight={ROW_HEIGHT}
            getKey={({ index }) => String(index)}
            renderItem={({ title, shouldBeImported, index }) => (
              // biome-ignore lint/a11y/noLabelWithoutControl: the checkbox is a button, which a label can name
              <label className="ImportTasksModalContent__task">
                <TaskItemCheckbox
                  size="small"
                  checked={shouldBeImported}
                  aria-label={title}
                  onClick={(isChecked) => toggle(index, isChecked)}
                />
                <span className="u-cut" dir="auto">
                  {title}
                </span>
              </label>
            )}
          />
        )}
        <Select
          aria-label={formatMessage('ImportTasksModalContent.target')}
          options={targets}
          value={target?.value ?? ''}
          onChange={setTargetId}
        />
        <ButtonsBar
          ids={BUTTONS}
          disabledIds={target && titles.length > 0 ? [] : ['addTasks']}
          renderButton={(id) =>
            formatMessage(
              id === 'cancel'
                ? 'ImportTasksModalContent.buttons.cancel'
                : 'ImportTasksModalContent.buttons.addTasks',
            )
          }
          onClick={(id) => {
            // The titles are handed over before the modal closes. Both buttons then call `onClose`
            // directly, so neither cancelling nor adding brings up the discard question.
            if (id === 'addTasks') addTasks();
            onClose();
          }}
        />
      </div>
      <DiscardConfirmation ref={ref} isModified={tasks.length > 0} onClose={onClose} />
    </CardModalContent>
  );
}
