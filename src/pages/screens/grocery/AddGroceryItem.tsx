/*
 * Turns what the user types, picks or pastes into grocery cards. Text changes run through change,
 * which resets the suggestions, the selection and the kept draft together, and cards are created
 * in add, which then clears the field through change(''). A paste of several lines is held beside
 * the text, and Enter or the PastedLines prompt adds those lines one by one. Text still pending
 * when the user leaves is submitted too, unless Escape has rejected it.
 */
import { Plus } from 'lucide-react';
import { type ClipboardEvent, type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { isBlankString } from '../../../base/isBlankString';
import { useI18n } from '../../../i18n/useI18n';
import { CARD_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import {
  findGroceryCategoryId,
  getGroceryCategoryName,
  suggestGroceryItems,
} from '../../data/grocery/groceryCatalog';
import { useSyncCreateGroceryCard } from '../../data/grocery/useSyncCreateGroceryCard';
import { useKeepItemDraft, useLostItemDraft } from '../../data/settings/newItemDrafts';
import { useSubmitOnLeave } from '../../data/store/useSubmitOnLeave';
import { hasSeveralLines, splitLines } from '../../kit/fields/usePasteMultiline';
import { useTruncateInput } from '../../kit/fields/useTruncateInput';
import { FIELD_FRAME_PROPS, leaveField } from '../../kit/focus/fieldFrame';
import { preventDefault } from '../../kit/utils/preventDefault';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { PastedLines } from '../../widgets/quickAdd/PastedLines';
import './AddGroceryItem.css';

/**
 * Other keys yield undefined here, so a truthy step is enough to recognise an arrow key.
 */
const ARROW_STEPS: Readonly<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1 };

/** The field that adds items to a grocery list. While the user types, it suggests names from the catalogue. */
export function AddGroceryItem({ boardId, onAdd }: { boardId: string; onAdd: (itemId: string) => void }) {
  const i18n = useI18n();
  const label = i18n.formatMessage('AddGroceryItem.placeholder');
  const createItem = useSyncCreateGroceryCard();
  const listId = useId();
  const field = useRef<HTMLInputElement>(null);
  useDeepLink('addtask', () => field.current?.focus());
  const isNewBoard = useLocation().state?.isNewBoard;
  useEffect(() => {
    if (isNewBoard) field.current?.focus();
  }, [isNewBoard]);
  // The draft serves just as the initial state, so later renders don't overwrite what the user has
  // typed.
  const [text, setText] = useState(useLostItemDraft(boardId));
  const [isOpen, setIsOpen] = useState(false);
  // -1 means that no suggestion is selected and Enter adds the typed text.
  const [selectedIndex, setSelectedIndex] = useState(-1);
  /** The field joins pasted lines to one, so they are kept here until its text changes again. */
  const [lines, setLines] = useState<readonly string[]>([]);
  const truncate = useTruncateInput();
  // Derived on render instead of stored, so the list can't lag behind the text. Several pasted
  // lines suppress it, as they don't form one name.
  const suggestions = isOpen && lines.length < 2 ? suggestGroceryItems(text) : [];
  const getOptionId = (index: number) => `${listId}-${index}`;

  // The paste event comes before the change event it causes. isPasted therefore keeps the lines
  // that handlePaste has just stored, while any other edit drops them and the text counts as one
  // item again.
  const change = (value: string, isPasted = false) => {
    setRejected(false);
    keepDraft(value);
    setText(value);
    if (!isPasted) setLines([]);
    setIsOpen(true);
    setSelectedIndex(-1);
  };
  // Blank names are ignored, so Enter in an empty field and leaving it untouched create nothing.
  // The category is looked up from the full name, before it is cut to the limit.
  const add = (name: string) => {
    if (isBlankString(name)) return;
    const categoryId = findGroceryCategoryId(name);
    const categoryName = getGroceryCategoryName(i18n, categoryId);
    // Pasted lines can be longer, also after the user has gone on typing and they count as one item.
    const fittingName = truncate(name.trim(), CARD_TITLE_MAX_LENGTH);
    onAdd(createItem({ boardId, categoryId, categoryName, name: fittingName }).id);
    change('');
  };
  const addLines = () => {
    // Each add also clears text and lines, but the loop runs over the array of this render, so it
    // still reaches the last line.
    for (const line of lines) add(line);
    field.current?.focus();
  };
  // The browser still inserts the text itself; this only records the lines. They include what
  // surrounds the selection: with "red " before the caret, pasting "apples" and "pears" on two
  // lines starts the first item with "red apples".
  const handlePaste = ({ clipboardData, currentTarget }: ClipboardEvent<HTMLInputElement>) => {
    const { value, selectionStart, selectionEnd } = currentTarget;
    const pasted = clipboardData.getData('text/plain');
    // The change event after a paste leaves the lines alone, so those of an earlier paste must be
    // dropped here.
    if (!hasSeveralLines(pasted)) return setLines([]);
    const before = value.slice(0, selectionStart ?? 0);
    const after = value.slice(selectionEnd ?? value.length);
    setLines(splitLines(before + pasted + after));
  };
  const setRejected = useSubmitOnLeave(() => (lines.length > 1 ? addLines() : add(text)));
  const keepDraft = useKeepItemDraft(boardId);
  const handleKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    // While an input method is composing, Enter and Escape belong to it and must not add or reject
    // anything.
    if (event.nativeEvent.isComposing) return;
    const step = ARROW_STEPS[event.key];
    if (event.key === 'Enter' && lines.length > 1) addLines();
    else if (event.key === 'Enter') add(suggestions[selectedIndex]?.name ?? text);
    else if (event.key === 'Escape' && suggestions.length > 0) setIsOpen(false);
    else if (event.key === 'Escape' && isBlankString(text)) leaveField(event.currentTarget);
    else if (step && suggestions.length > 0) {
      // One position past the last suggestion, the typed text is selected again.
      const count = suggestions.length + 1;
      // The + 1 shifts -1 to 0, and adding count keeps the remainder from going negative. With
      // three suggestions, count is 4: ArrowUp from -1 gives 3 % 4 - 1 = 2, the last one, and
      // ArrowDown from 2 gives 8 % 4 - 1 = -1, the typed text.
      setSelectedIndex(((selectedIndex + 1 + step + count) % count) - 1);
    } else {
      // Escape gets here when there is text but no open suggestions. The text stays visible but is
      // no longer submitted on leaving; the next edit calls setRejected(false) and makes it count
      // again.
      if (event.key === 'Escape') {
        setRejected(true);
        keepDraft('');
      }
      // Unhandled keys keep their default action and bubble on to the key handler of the
      // surrounding board.
      return;
    }
    event.preventDefault();
    event.stopPropagation();
  };

  return (
    <div className="AddGroceryItem" {...FIELD_FRAME_PROPS}>
      {suggestions.length > 0 && (
        <div className="AddGroceryItem__suggestions">
          <div className="AddGroceryItem__header">
            {i18n.formatMessage('AddGroceryItem.suggestedItems.header')}
          </div>
          {/* Preventing the mousedown default keeps the focus in the field. */}
          <div
            id={listId}
            role="listbox"
            aria-label={i18n.formatMessage('AddGroceryItem.suggestedItems.header')}
            onMouseDown={preventDefault}
          >
            {suggestions.map(({ name, categoryId }, index) => (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the field handles the keyboard
              // biome-ignore lint/a11y/useFocusableInteractive: the field uses aria-activedescendant
              <div
                key={name}
                id={getOptionId(index)}
                className="AddGroceryItem__option"
                role="option"
                aria-selected={index === selectedIndex}
                onClick={() => add(name)}
              >
                {name}
                <span className="AddGroceryItem__category">{getGroceryCategoryName(i18n, categoryId)}</span>
              </div>
            ))}
          </div>
        </div>
      )}
      <Plus className="AddGroceryItem__icon" aria-hidden />
      <input
        ref={field}
        className="AddGroceryItem__field"
        dir="auto"
        role="combobox"
        aria-label={label}
        aria-autocomplete="list"
        aria-expanded={suggestions.length > 0}
        aria-controls={suggestions.length > 0 ? listId : undefined}
        aria-activedescendant={selectedIndex >= 0 ? getOptionId(selectedIndex) : undefined}
        placeholder={label}
        // The lines are limited one by one.
        maxLength={lines.length > 1 ? undefined : CARD_TITLE_MAX_LENGTH}
        data-private="lipsum"
        data-focus-fallback
        value={text}
        onChange={({ target, nativeEvent }) =>
          change(target.value, (nativeEvent as InputEvent).inputType === 'insertFromPaste')
        }
        onKeyDown={handleKeyDown}
        onPaste={handlePaste}
        onFocus={() => setIsOpen(true)}
        onBlur={() => setIsOpen(false)}
      />
      {lines.length > 1 && (
        <PastedLines
          count={lines.length}
          onAdd={addLines}
          onClose={() => {
            // Declining the prompt keeps the joined text as one item. The field had no length
            // limit while there were several lines, so the text is cut before the limit applies
            // again.
            change(truncate(text, CARD_TITLE_MAX_LENGTH));
            field.current?.focus();
          }}
        />
      )}
    </div>
  );
}
