/*
 * Switches a card's title between a plain title and a text field, depending on isRenaming. The
 * field keeps the typed text through useDeferUpdate, which commits valid names with saveText.
 * Leaving the field, by key or by blur, first flushes the text and then reports the end, and the
 * parent's onRenamed is expected to clear isRenaming.
 */
import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../../i18n/useI18n';
import { isCardNameValid } from '../../../../../model/cards/isCardNameValid';
import { CARD_TITLE_MAX_LENGTH } from '../../../../../model/config/limits';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { useSyncSaveText } from '../../../../data/store/useSyncSaveText';
import { useDeferUpdate } from '../../../../kit/fields/useDeferUpdate';
import { preventParentDrag } from '../../../../kit/overlays/preventParentDrag';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../../kit/utils/clickIgnore';
import { CardTileTitle } from '../../../../widgets/cards/CardTileTitle';
import './CardTableRowTitle.css';

interface CardTableRowTitleProps {
  ref: RefObject<HTMLButtonElement | null>;
  card: CardRecord;
  isSelected: boolean;
  isRenaming: boolean;
  onRenamed: () => void;
}

/** A card's title in its table row, or the field that changes it. */
export function CardTableRowTitle({ ref, card, isSelected, isRenaming, onRenamed }: CardTableRowTitleProps) {
  const end = (hadFocus: boolean) => {
    // Rendering at once puts the title's button back into the ref before the next line reads it.
    // With an ordinary update the ref would still be empty and the focus would be lost.
    flushSync(onRenamed);
    if (hadFocus) ref.current?.focus({ preventScroll: true });
  };
  if (isRenaming) return <NameField card={card} onEnd={end} />;
  return (
    <CardTileTitle
      ref={ref}
      name={card.name}
      isChecked={card.isChecked}
      isSelected={isSelected}
      isSingleLine
      tabIndex={undefined}
    />
  );
}

function NameField({ card, onEnd }: { card: CardRecord; onEnd: (hadFocus: boolean) => void }) {
  const { formatMessage } = useI18n();
  const input = useRef<HTMLInputElement>(null);
  const saveText = useSyncSaveText('card', card.id);
  const { value, setValue, flush } = useDeferUpdate({
    storedValue: card.name,
    updateTime: card.nameUpdateTime,
    isValid: isCardNameValid,
    onCommit: (text, outdatedTime) => saveText('name', text, outdatedTime),
  });
  // Runs once, before the browser paints, so the field appears with focus. The caret goes after
  // the last character: for "Plan" the selection is 4 to 4.
  useLayoutEffect(() => {
    const { current: field } = input;
    field?.focus({ preventScroll: true });
    field?.setSelectionRange(field.value.length, field.value.length);
  }, []);
  const endWithKeys = (event: KeyboardEvent) => {
    // While an input method is composing, Enter confirms the composed characters and must not end
    // the renaming.
    if (event.nativeEvent.isComposing || (event.key !== 'Enter' && event.key !== 'Escape')) return;
    event.preventDefault();
    event.stopPropagation();
    flush();
    onEnd(true);
  };
  return (
    <input
      ref={input}
      className={`CardTableRowTitle ${CARD_CLICK_IGNORE_CLASSNAME}`}
      dir="auto"
      data-private="lipsum"
      aria-label={formatMessage('_.tableView.columns.title')}
      maxLength={CARD_TITLE_MAX_LENGTH}
      value={value}
      onChange={({ target }) => setValue(target.value)}
      onKeyDown={endWithKeys}
      onBlur={() => {
        // Flushing comes first because onEnd can remove this field synchronously.
        flush();
        // The focus has already gone elsewhere, so it isn't pulled back to the title.
        onEnd(false);
      }}
      onPointerDown={preventParentDrag}
    />
  );
}
