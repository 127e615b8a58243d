/*
 * Collects what is needed for a new item and hands it over when the user submits. Typing flows
 * from the editor into the text state, while WitPlugin reports a detected date and the query it
 * has finished with. The submit step compares that query with the text to learn whether detection
 * is still behind. After an item or a group of lines is added, one reset clears the editor and the
 * state, so that nothing carries over to the next item.
 */
import { ArrowUp, Bell, List, X } from 'lucide-react';
import { type MouseEvent, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { CARD_TITLE_MAX_LENGTH, TASK_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import { IconButton } from '../../../kit/buttons/IconButton';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { preventDefault } from '../../../kit/utils/preventDefault';
import type { SmartTypeBar } from '../../../widgets/quickAdd/SmartTypeMulticolumn';
import { SmartTypeMulticolumnField } from '../../../widgets/quickAdd/SmartTypeMulticolumnField';
import { SmartTypeTool } from '../../../widgets/quickAdd/SmartTypeTool';
import { useSmartTypeReminderText } from '../../../widgets/quickAdd/task/useSmartTypeReminderText';
import { WitPlugin } from '../../../widgets/smartType/dates/WitPlugin';
import { type DateDetection, getWitQuery } from '../../../widgets/smartType/dates/witQuery';
import type { SmartTypeTextFieldHandle } from '../../../widgets/smartType/SmartTypeTextField';
import { DestinationPicker, useDestination } from './DestinationPicker';
import { useMyDayQuickAdd } from './useMyDayQuickAdd';
import './MyDayAddTaskField.css';

/**
 * The destination can change after the text is typed, so the text has to fit both a task and a
 * card. The smaller limit does.
 */
const MAX_LENGTH = Math.min(TASK_TITLE_MAX_LENGTH, CARD_TITLE_MAX_LENGTH);

/** The open add bar: the text with its detected date, and the list or board that the item goes to. */
export function MyDayAddTaskField({ bar }: { bar: SmartTypeBar }) {
  const { formatMessage } = useI18n();
  const editor = useRef<SmartTypeTextFieldHandle>(null);
  const { add, addLines } = useMyDayQuickAdd();
  const picker = useContextMenu();
  const { destination, destinationName, setDestination } = useDestination();
  const [text, setText] = useState('');
  const [detected, setDetected] = useState<DateDetection | null>(null);
  // The query whose date the user has removed. It goes to WitPlugin and also into a late
  // detection.
  const [ignoredQuery, setIgnoredQuery] = useState<string | null>(null);
  const [completedQuery, setCompletedQuery] = useState<string | null>(null);
  // Without a detected date there is no text, and the reminder tool isn't drawn.
  const dateText = useSmartTypeReminderText(detected?.timestamp);

  const returnFocus = () => editor.current?.focus();
  const togglePicker = (event: MouseEvent<HTMLElement>) => {
    // A menu takes the focus from a button, but not from the text. Without it, its keys would change the text.
    if (picker.isOpen) returnFocus();
    else event.currentTarget.focus();
    picker.open(event);
  };
  // Takes the added title, or the number of lines if several were added, and passes it to the
  // editor. The destination is cleared too, so the next item goes to the default list unless the
  // user chooses again.
  const reset = (added: string | number) => {
    editor.current?.clear(added);
    setText('');
    setDestination(null);
    setDetected(null);
    setIgnoredQuery(null);
    setCompletedQuery(null);
    picker.close();
  };
  const submit = (typed: string) => {
    // A line break and the spaces around it become one space: "Buy milk \n eggs" becomes "Buy milk
    // eggs". A text of spaces alone ends up empty, and then nothing is added or cleared.
    const title = typed.replace(/\s*[\r\n]\s*/g, ' ').trim();
    if (!title) return;
    // The query is taken from the typed text, not from the cleaned title, because detection ran on
    // the typed text. If they match, the detected value is final, even if it is null. Otherwise
    // the creation step gets the ignored query and looks for the date later.
    const pendingDetection = completedQuery === getWitQuery(typed) ? undefined : { ignoredQuery };
    add({ title, destination, detected, pendingDetection });
    reset(title);
  };
  const ignoreDate = () => {
    // The detected date isn't cleared here. It changes when WitPlugin calls onTimeChange.
    if (detected) setIgnoredQuery(detected.querySlice);
  };
  const leaveWithText = () => {
    // Leaving the bar drops the destination but doesn't touch the text.
    setDestination(null);
    bar.onDeactivate();
  };

  return (
    <SmartTypeMulticolumnField
      editorRef={editor}
      bar={{ ...bar, onDeactivate: leaveWithText }}
      placeholder={formatMessage('_.buttons.enter-task-title')}
      maxLength={MAX_LENGTH}
      onChange={setText}
      onSubmit={submit}
      onAddLines={(lines) => {
        // The lines take the chosen destination but not the detected date, since each line gets a
        // detection of its own.
        addLines(lines, destination);
        reset(lines.length);
      }}
      onClosePopover={picker.isOpen ? picker.close : undefined}
      endAdornment={
        <IconButton
          size="small"
          className="MyDayAddTaskField__send"
          aria-label={formatMessage('_.buttons.add-task')}
          disabled={!text.trim()}
          onMouseDown={preventDefault}
          onClick={() => {
            // The cancelled mouse press keeps the focus in the text. With the keyboard the button
            // has the focus, so it has to be returned.
            editor.current?.submit();
            returnFocus();
          }}
        >
          <ArrowUp aria-hidden />
        </IconButton>
      }
      toolbar={
        <>
          <SmartTypeTool
            icon={<List className="u-small-icon" aria-hidden />}
            label={formatMessage('TaskEditPaneDetails.category.title')}
            value={destinationName}
            aria-expanded={picker.isOpen}
            onClick={togglePicker}
          />
          {dateText && (
            <SmartTypeTool
              icon={<Bell className="u-small-icon" aria-hidden />}
              label={formatMessage('_.buttons.remove')}
              value={dateText}
              accessory={<X className="u-small-icon" aria-hidden />}
              onClick={() => {
                ignoreDate();
                returnFocus();
              }}
            />
          )}
          {picker.renderMenu(
            <DestinationPicker
              value={destination}
              onSelect={(chosen) => {
                setDestination(chosen);
                picker.close();
                returnFocus();
              }}
            />,
            'default',
          )}
        </>
      }
    >
      <WitPlugin
        ignoredQuery={ignoredQuery}
        onTimeChange={setDetected}
        onQueryComplete={setCompletedQuery}
        onNodeClick={ignoreDate}
      />
    </SmartTypeMulticolumnField>
  );
}
