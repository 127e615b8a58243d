/*
 * Shows a modal in which a draft of a dropdown field, its name and its list of options, is edited
 * and then saved or dropped. The form copies the value into state once, and typing, pasting,
 * dragging and deleting all change that copy. A blank last row may wait there for input, so
 * saving, checking and comparing use the list without it. Enter and paste are handled on the
 * element around the rows, which links an input to its option by position. Closing the modal from
 * outside goes through a handle that the form's discard question fills.
 */
import { arrayMove } from '@dnd-kit/sortable';
import { isEqual } from 'es-toolkit';
import { Plus } from 'lucide-react';
import { type ClipboardEvent, type KeyboardEvent, type Ref, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { useI18n } from '../../../../i18n/useI18n';
import type { DropdownOption } from '../../../data/customFields/dropdownOptions';
import { ButtonsBar } from '../../../kit/buttons/ButtonsBar';
import { CardItemButton } from '../../../kit/buttons/tools/CardItemButton';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../../kit/drag/scrollNearEdges';
import { TextField } from '../../../kit/fields/TextField';
import { hasSeveralLines, splitLines } from '../../../kit/fields/usePasteMultiline';
import { usePageHide } from '../../../kit/hooks/usePageHide';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import {
  type ClosableFormHandle,
  closeUnlessRefused,
  DiscardConfirmation,
} from '../../../kit/modals/DiscardConfirmation';
import { SortableRows } from '../SortableRows';
import { DraggableOptionRow } from './DraggableOptionRow';
import './DropdownOptionsModal.css';

/**
 * The same shape goes in as the value and comes out through onSave and onPageHide. It is
 * read-only, so edits build new arrays and leave the caller's value as it was.
 */
export interface DropdownFieldDraft {
  readonly name: string;
  readonly options: readonly DropdownOption[];
}

interface DropdownOptionsModalProps {
  value: DropdownFieldDraft;
  isVisible: boolean;
  onClose: () => void;
  onSave: (draft: DropdownFieldDraft) => void;
  /** Called with the unsaved draft when the application quits. */
  onPageHide?: ((draft: DropdownFieldDraft) => void) | undefined;
}

/**
 * The id is made at once because rows are matched by it while their names are still blank or
 * equal. A blank name with an empty colour marks a row that nobody has filled in yet.
 */
const createOption = (): DropdownOption => ({ id: createGlobalModelId('uuid4'), name: '', color: '' });

/**
 * Gives the position of the event's input among those in the container, or -1 if the event came
 * from something else, such as a button. Pasting uses this position as an index into the options,
 * so each row must contribute exactly one input, in row order.
 */
function findField({ currentTarget, target }: KeyboardEvent<HTMLElement> | ClipboardEvent<HTMLElement>) {
  const fields = [...currentTarget.querySelectorAll('input')];
  return { fields, index: fields.indexOf(target as HTMLInputElement) };
}

const BUTTON_TEXTS = { cancel: '_.buttons.cancel', save: '_.buttons.save' } as const;

/** Edits the name and the options of a dropdown field. */
export function DropdownOptionsModal({ isVisible, onClose, ...formProps }: DropdownOptionsModalProps) {
  // Passed down through the form to DiscardConfirmation. When the backdrop modal wants to close,
  // closeUnlessRefused consults it, whereas the Cancel button calls onClose directly.
  const form = useRef<ClosableFormHandle>(null);
  return (
    <BackdropCardModal
      preventPointerDown
      isVisible={isVisible}
      onClose={() => closeUnlessRefused(form.current, onClose)}
    >
      {() => <DropdownOptionsForm {...formProps} ref={form} onClose={onClose} />}
    </BackdropCardModal>
  );
}

/**
 * Reads value for the initial draft and later only to tell whether something was changed. A new
 * value that arrives while the form is mounted doesn't replace what the user has edited.
 */
function DropdownOptionsForm({
  ref,
  value,
  onClose,
  onSave,
  onPageHide,
}: Omit<DropdownOptionsModalProps, 'isVisible'> & { ref: Ref<ClosableFormHandle> }) {
  const { formatMessage } = useI18n();
  const [{ name, options }, setDraft] = useState(() => ({
    ...value,
    // A new field begins with the row of its first option, which takes the focus.
    options: value.options.length > 0 ? value.options : [createOption()],
  }));
  // Works on the latest draft rather than on the one of the last render, so several changes in a
  // row build on each other and the name is kept.
  const setOptions = (change: (current: readonly DropdownOption[]) => readonly DropdownOption[]) =>
    setDraft((draft) => ({ ...draft, options: change(draft.options) }));
  // Only the last row can be left out. With Ash and a blank row, entered holds just Ash. A blank
  // row further up stays in the list and blocks saving, and so does a last row that has a colour
  // but no name.
  const last = options.at(-1);
  // The last row isn't an option until the user has typed its name.
  const entered = last && !last.name.trim() && !last.color ? options.slice(0, -1) : options;
  // Hands over entered, so the waiting row isn't stored as an option.
  usePageHide(() => onPageHide?.({ name, options: entered }));
  /** The new option takes the focus. */
  const addOption = () => setOptions(() => [...entered, createOption()]);
  const goToNextOption = (event: KeyboardEvent<HTMLElement>) => {
    // While an input method is composing text, Enter confirms the composition and must not move
    // the focus.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    const { fields, index } = findField(event);
    // Enter on a button in the list bubbles up to here as well. It must keep its default action,
    // which is to press that button.
    if (index < 0) return;
    event.preventDefault();
    const next = fields[index + 1];
    // Behind the last field a row is added only if that one has a name, so pressing Enter again in
    // a blank last row does nothing.
    if (next) next.focus();
    else if (options.at(-1)?.name.trim()) addOption();
  };
  /** Adds an option for each line, beginning with the field itself if it is blank. */
  const pasteLines = (event: ClipboardEvent<HTMLElement>) => {
    const text = event.clipboardData.getData('text/plain');
    const { index } = findField(event);
    // A single line is left to the browser, which inserts it at the cursor.
    if (index < 0 || !hasSeveralLines(text)) return;
    event.preventDefault();
    setOptions((current) => {
      const option = current[index] ?? createOption();
      // In a blank row the first line becomes the name of that row. In a row with a name, the name
      // stays first: pasting Shino and Oribe into Ash gives Ash, Shino, Oribe.
      const names = option.name.trim() ? [option.name, ...splitLines(text)] : splitLines(text);
      // The first name goes to the existing option, which keeps its id and colour. The others need
      // ids of their own, or an edit to one row would change several.
      const added = names.map((name, line) => ({ ...(line === 0 ? option : createOption()), name }));
      return [...current.slice(0, index), ...added, ...current.slice(index + 1)];
    });
  };
  // Covers the field's name along with those of the options, and a name made of spaces counts as
  // blank.
  const isValid = [name, ...entered.map((option) => option.name)].every((text) => text.trim() !== '');
  // Without the second condition a field with a name and no options would pass, as there would be
  // no blank option to find.
  const canSave = isValid && entered.length > 0;
  const label = formatMessage('_.placeholders.fieldName');
  // Compares by content, so undoing an edit by hand makes the draft unmodified again, and the
  // waiting row alone never counts as a change.
  const isModified = name !== value.name || !isEqual(entered, value.options);

  return (
    <CardModalContent>
      <CardModalContentHeader>{formatMessage('_.customFields.field.DROPDOWN.title')}</CardModalContentHeader>
      <div className="DropdownOptionsModal">
        <TextField
          aria-label={label}
          placeholder={label}
          value={name}
          onChange={(text) => setDraft((draft) => ({ ...draft, name: text }))}
          privateInSessionReplay
        />
        {/* biome-ignore lint/a11y/noStaticElementInteractions: handles the events of the fields inside. */}
        <div
          className={`DropdownOptionsModal__options ${SCROLLABLE_CONTAINER_CLASSNAME}`}
          onKeyDown={goToNextOption}
          onPaste={pasteLines}
        >
          <SortableRows
            rows={options.map((option) => ({
              id: option.id,
              name: option.name,
              content: (
                <DraggableOptionRow
                  model={option}
                  onChange={(changed) =>
                    setOptions((current) =>
                      current.map((other) => (other.id === option.id ? changed : other)),
                    )
                  }
                  onDelete={() => setOptions((current) => current.filter((other) => other.id !== option.id))}
                />
              ),
            }))}
            onMove={(id, targetId) =>
              setOptions((current) => {
                // Rows report ids, while arrayMove takes positions. They are looked up in the
                // current list, which may have changed since the rows were rendered. Moving the
                // first of a, b, c onto the third gives b, c, a.
                const findIndex = (wanted: string) => current.findIndex((option) => option.id === wanted);
                return arrayMove([...current], findIndex(id), findIndex(targetId));
              })
            }
          />
          <CardItemButton onClick={addOption}>
            <Plus aria-hidden />
            {formatMessage('_.customFields.dropdownOptionsModal.addOption')}
          </CardItemButton>
        </div>
        <ButtonsBar
          ids={['cancel', 'save']}
          disabledIds={canSave ? [] : ['save']}
          renderButton={(id) => formatMessage(BUTTON_TEXTS[id as keyof typeof BUTTON_TEXTS])}
          onClick={(id) => (id === 'save' ? onSave({ name, options: entered }) : onClose())}
        />
      </div>
      <DiscardConfirmation ref={ref} isModified={isModified} onClose={onClose} />
    </CardModalContent>
  );
}
