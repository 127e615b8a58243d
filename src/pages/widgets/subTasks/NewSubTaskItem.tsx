import { type ClipboardEvent, type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { isBlankString } from '../../../base/isBlankString';
import { useI18n } from '../../../i18n/useI18n';
import { CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH as MAX_LENGTH } from '../../../model/config/limits';
import { useKeepItemDraft, useLostItemDraft } from '../../data/settings/newItemDrafts';
import { useSubmitOnLeave } from '../../data/store/useSubmitOnLeave';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { DynamicTextArea, type DynamicTextAreaHandle } from '../../kit/fields/DynamicTextArea';
import { hasSeveralLines, usePasteMultiline } from '../../kit/fields/usePasteMultiline';
import { useTruncateInput } from '../../kit/fields/useTruncateInput';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { SubTaskRow } from './SubTaskRow';
import './NewSubTaskItem.css';

interface NewSubTaskItemProps {
  /** The ID of the task or checklist. */
  parentId: string;
  label: string;
  /** Also closes the field on Enter when it is empty, and on Escape after creating what was typed. */
  closesEagerly?: boolean | undefined;
  onCreate: (title: string) => void;
  onCreateMultiple: (lines: readonly string[]) => void;
  /** `hasFocus` is true if the row still has the focus, which the caller must then move elsewhere. */
  onClose: (options: { hasFocus: boolean }) => void;
}

/** The field for adding sub-tasks or checklist items. After a multi-line paste it offers to create one per line. */
export function NewSubTaskItem({
  parentId,
  label,
  closesEagerly = false,
  onCreate,
  onCreateMultiple,
  onClose,
}: NewSubTaskItemProps) {
  const { formatMessage } = useI18n();
  const field = useRef<DynamicTextAreaHandle>(null);
  const lostDraft = useLostItemDraft(parentId);
  const [text, setText] = useState(lostDraft);
  // Blur and unmount both call `create` with no render in between. Clearing this ref prevents a duplicate.
  const unsaved = useRef(lostDraft);
  const [lines, startDetection, stopDetection] = usePasteMultiline(text);
  // True between a paste of several lines and the change that it causes.
  const [isPastingLines, setIsPastingLines] = useState(false);
  const isPastePromptShown = lines.length > 1;
  const truncate = useTruncateInput();

  const change = (next: string) => {
    unsaved.current = next;
    keepDraft(next);
    setText(next);
    setIsPastingLines(false);
  };
  const create = () => {
    const title = truncate(unsaved.current.trim(), MAX_LENGTH);
    change('');
    stopDetection();
    if (!isBlankString(title)) onCreate(title);
  };
  const createLines = () => onCreateMultiple(lines.map((line) => truncate(line, MAX_LENGTH)));
  useSubmitOnLeave(() => {
    const isTooLongForOne = isPastePromptShown && unsaved.current.trim().length > MAX_LENGTH;
    if (!isTooLongForOne) return create();
    unsaved.current = '';
    createLines();
  });
  const keepDraft = useKeepItemDraft(parentId);

  useLayoutEffect(() => field.current?.focus(), []);
  useLayoutEffect(() => {
    // Each new sub-task pushes this field further down, so scroll to keep it visible.
    if (text === '') field.current?.visibleInput?.scrollIntoView({ block: 'nearest' });
  }, [text]);

  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Enter' && !event.shiftKey) {
      event.preventDefault();
      if (isPastePromptShown) return acceptLines();
      create();
      if (closesEagerly && isBlankString(text)) onClose({ hasFocus: true });
    } else if (event.key === 'Escape') {
      event.preventDefault();
      if (!isBlankString(text) && (!closesEagerly || isPastePromptShown)) return;
      create();
      onClose({ hasFocus: true });
    }
  };
  const handlePaste = ({ clipboardData }: ClipboardEvent) => {
    setIsPastingLines(hasSeveralLines(clipboardData?.getData('text/plain') ?? ''));
    startDetection();
  };
  const handleBlur = () => {
    if (isPastePromptShown) return;
    create();
    onClose({ hasFocus: false });
  };
  const acceptLines = () => {
    ignoreDoubleClick();
    change('');
    stopDetection();
    createLines();
    // As after a single line, the user can go on typing.
    field.current?.focus();
  };
  const declineLines = () => {
    change(truncate(text, MAX_LENGTH));
    stopDetection();
    field.current?.focus();
  };

  return (
    <div className="NewSubTaskItem">
      <SubTaskRow mark={<span className="NewSubTaskItem__circle" />}>
        <DynamicTextArea
          ref={field}
          theme="MINIMAL"
          dir="auto"
          aria-label={label}
          placeholder={label}
          // While the lines may become separate sub-tasks, the limit applies to each of them instead.
          maxLength={isPastingLines || isPastePromptShown ? undefined : MAX_LENGTH}
          value={text}
          onChange={change}
          onPaste={handlePaste}
          onKeyDown={handleKeyDown}
          onBlur={handleBlur}
        />
      </SubTaskRow>
      {isPastePromptShown && (
        <div className="NewSubTaskItem__offer">
          <span role="status">{formatMessage('_.paste-multiline.text')}</span>
          <ButtonInlineText theme="action" onClick={acceptLines}>
            {formatMessage('_.paste-multiline.add', { count: lines.length })}
          </ButtonInlineText>
          <CloseButton size="small" onClick={declineLines} />
        </div>
      )}
    </div>
  );
}
