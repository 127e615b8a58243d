/*
 * Turns typed text into a card of the section, with a due date if one is found in the words. The
 * plugin reports dates into `found` while the user types, and `submit` cuts those words from the
 * title and puts the date on the card. Detection can lag behind typing, so `completedQuery` tells
 * `submit` whether the text still needs a late check. Both ways of submitting clear the editor and
 * the date for the next card.
 */
import { SendHorizontal } from 'lucide-react';
import { useRef, useState } from 'react';
import { createGlobalModelId } from '../../../../../base/createGlobalModelId';
import { useI18n } from '../../../../../i18n/useI18n';
import { CARD_TITLE_MAX_LENGTH } from '../../../../../model/config/limits';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { IconButton } from '../../../../kit/buttons/IconButton';
import { useLateCardDate } from '../../../../widgets/quickAdd/card/useLateCardDate';
import { useQuickAddCard } from '../../../../widgets/quickAdd/card/useQuickAddCard';
import { useQuickAddCardLines } from '../../../../widgets/quickAdd/card/useQuickAddCardLines';
import type { SmartTypeBar } from '../../../../widgets/quickAdd/SmartTypeMulticolumn';
import { SmartTypeMulticolumnField } from '../../../../widgets/quickAdd/SmartTypeMulticolumnField';
import { findQuerySlice, removeQuerySlice } from '../../../../widgets/smartType/dates/querySlice';
import { WitPlugin } from '../../../../widgets/smartType/dates/WitPlugin';
import { type DateDetection, getWitQuery, hasTime } from '../../../../widgets/smartType/dates/witQuery';
import type { SmartTypeTextFieldHandle } from '../../../../widgets/smartType/SmartTypeTextField';

interface TableViewAddCardFieldProps {
  bar: SmartTypeBar;
  sectionId: string;
  /** For pasted lines, this is called with the first card only. */
  onCardAdd: (card: CardRecord) => void;
}

/** The editor of `TableViewAddCard`, which recognises a due date in the text. */
export function TableViewAddCardField({ bar, sectionId, onCardAdd }: TableViewAddCardFieldProps) {
  const { formatMessage } = useI18n();
  const editor = useRef<SmartTypeTextFieldHandle>(null);
  const [text, setText] = useState('');
  /** The last date that was found. It stays when its words are deleted again. */
  const [found, setFound] = useState<DateDetection | null>(null);
  // The last query whose detection has finished, with or without a date.
  const [completedQuery, setCompletedQuery] = useState<string | null>(null);
  const addCard = useQuickAddCard();
  const addCardLines = useQuickAddCardLines('board');
  const detectLate = useLateCardDate();

  const submit = (typed: string) => {
    // With `tomorrow` found, `Call Ann tomorrow` becomes `Call Ann`. If nothing but the date's
    // words was typed, the name is empty, so no card is added and the text stays.
    const name = removeQuerySlice(typed, found).trim();
    if (!name) return;
    // Created here because the late detection must name the same card.
    const id = createGlobalModelId('uuid4');
    const dueDate = found && { date: found.timestamp, hasTime: hasTime(found) };
    onCardAdd(
      addCard({ id, name, sectionId, dueDate, userReminders: [], recurrence: null, tags: [], assignees: [] }),
    );
    // Detection hasn't finished for exactly this text. The late check gets the full text,
    // including the words cut from the name, and the date that the card already has.
    if (completedQuery !== getWitQuery(typed))
      detectLate({ id, text: typed, ignoredQuery: null, earlier: found });
    editor.current?.clear(name);
    // `found` outlives its words, so without this the next card could inherit the date.
    setFound(null);
  };
  const submitLines = (lines: readonly string[]) => {
    // A date in `found` isn't passed on to pasted lines. The editor is cleared even if no first
    // card is returned.
    const first = addCardLines({ lines, sectionId });
    if (first) onCardAdd(first);
    editor.current?.clear(lines.length);
    setFound(null);
  };
  return (
    <SmartTypeMulticolumnField
      editorRef={editor}
      bar={bar}
      maxLength={CARD_TITLE_MAX_LENGTH}
      onChange={setText}
      onSubmit={submit}
      onAddLines={submitLines}
      endAdornment={
        <IconButton
          size="small"
          className="TableViewAddCard__send"
          aria-label={formatMessage('_.buttons.add')}
          disabled={!text.trim()}
          onClick={() => {
            // Clicking can move the focus to the button, so it goes back to the editor for the
            // next card.
            editor.current?.submit();
            editor.current?.focus();
          }}
        >
          <SendHorizontal className="rtl-mirror-icon" aria-hidden />
        </IconButton>
      }
    >
      <WitPlugin
        onTimeChange={(detection) => detection && setFound(detection)}
        onQueryComplete={(query, hasDate) => {
          setCompletedQuery(query);
          // The words are still there, but in the longer text they are no date.
          if (!hasDate) setFound((last) => (last && findQuerySlice(query, last) !== null ? null : last));
        }}
        onStartOver={() => setFound(null)}
      />
    </SmartTypeMulticolumnField>
  );
}
